import { createSignal } from '../platform/signal';
import { readText, writeText } from '../platform/storage';

export type Idioma = 'es' | 'en';

const LANGUAGE_KEY = 'quorvanelle_language';
const SUPPORTED: readonly Idioma[] = ['es', 'en'];
const DEFAULT_LANGUAGE: Idioma = 'es';

let current: Idioma = languageAtStart();
const changed = createSignal();

/** "en-GB", "EN" and "english" give "en"; what names no supported language gives nothing. */
export function normalizarIdioma(value: unknown): Idioma | undefined {
  const code = String(value ?? '')
    .slice(0, 2)
    .toLowerCase();
  return SUPPORTED.find((language) => language === code);
}

export function idiomaActual(): Idioma {
  return current;
}

interface Change {
  reload?: boolean;
  /** Not called where the page stays. */
  beforeReload?: () => void;
}

export function cambiarIdioma(value: unknown, { reload = true, beforeReload }: Change = {}): void {
  const next = normalizarIdioma(value);
  if (!next || next === current) return;
  const stored = writeText(LANGUAGE_KEY, next);
  current = next;
  changed.tell();
  // A page that can't remember the language would change it, and load anew, for ever.
  if (!reload || !stored) return;
  beforeReload?.();
  window.location.reload();
}

export const subscribeIdioma = changed.listen;

function languageAtStart(): Idioma {
  return normalizarIdioma(readText(LANGUAGE_KEY)) ?? browserLanguage() ?? DEFAULT_LANGUAGE;
}

function browserLanguage(): Idioma | undefined {
  try {
    const preferred = navigator.languages?.length ? navigator.languages : [navigator.language];
    for (const entry of preferred) {
      const language = normalizarIdioma(entry);
      if (language) return language;
    }
  } catch {
    // No browser around: the default language.
  }
  return undefined;
}
