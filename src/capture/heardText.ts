const ECHO_WORDS = 4;
const ECHOES_REMEMBERED = 8;
const ECHOES_ALLOWED = 2;
const SUBSTANTIAL_WORDS = 5;

/** The words of a text alone: the same words said twice are the same text. */
const normalizarTexto = (text: string | null | undefined): string =>
  (text ?? '')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .trim();

export const contarPalabras = (text: string): number => text.match(/\S+/g)?.length ?? 0;

/** Whether somebody is really talking. */
export const esTextoSustancial = (text: string): boolean =>
  contarPalabras(normalizarTexto(text)) >= SUBSTANTIAL_WORDS;

/**
 * Transcribing silence gives the same few words again and again. Such a text may stand twice among the
 * last short ones. One filter a recording.
 */
export function filtroDeEcos() {
  const remembered: string[] = [];
  return {
    pasa(text: string): boolean {
      const heard = normalizarTexto(text);
      if (!heard) return false;
      if (contarPalabras(heard) > ECHO_WORDS) return true;
      const before = remembered.filter((other) => other === heard).length;
      remembered.push(heard);
      if (remembered.length > ECHOES_REMEMBERED) remembered.shift();
      return before < ECHOES_ALLOWED;
    },
  };
}
