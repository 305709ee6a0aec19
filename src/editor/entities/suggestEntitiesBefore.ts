import type { Node } from 'prosemirror-model';
import type { KnowledgeEntity } from '../../records/entity';
import { foldText } from '../drawing/foldText';
import { type Fragment, fragmentOf, phraseOf } from './fragment';
import { formaCanonica, isProposable } from './taggable';

/** An entity that the last words before a position may mean. */
export interface EntitySuggestion {
  entidad: KnowledgeEntity;
  canonical: string;
  tipo: string | undefined;
  /** How many characters before the position it covers, and would replace. */
  largo: number;
}

interface Options {
  minChars?: number;
  limite?: number;
}

const REACH = 80;

/** None where the position can't be made out. */
export function suggestEntitiesBefore(
  document: Node,
  position: number,
  entities: readonly KnowledgeEntity[],
  options?: Options,
): EntitySuggestion[] {
  try {
    const start = Math.max(document.resolve(position).start(), position - REACH);
    return suggestEntities(document.textBetween(start, position, ' ', ' '), entities, options);
  } catch {
    return [];
  }
}

/** The same for a text that ends at the position. */
export function suggestEntities(
  text: string,
  entities: readonly KnowledgeEntity[],
  { minChars = 3, limite = 3 }: Options = {},
): EntitySuggestion[] {
  const fragment = fragmentOf(text);
  if (fragment.words.length === 0) return [];
  const proposed = new Set<string>();
  const suggestions: EntitySuggestion[] = [];
  for (const entidad of entities.filter(isProposable)) {
    const canonical = formaCanonica(entidad);
    const folded = fold(canonical);
    if (!folded || proposed.has(folded)) continue;
    const largo =
      matchOfName(fragment, folded, entidad.aliases, minChars) ??
      matchOfLaterWord(fragment, folded, minChars);
    if (!largo) continue;
    proposed.add(folded);
    suggestions.push({ entidad, canonical, tipo: entidad.type ?? entidad.entity_type, largo });
  }
  return suggestions
    .sort((a, b) => b.largo - a.largo || a.canonical.length - b.canonical.length)
    .slice(0, limite);
}

const fold = (text: string) => foldText(text).text;

/** How much of the text begins a name; 0 where the name itself stands there in full, null for no match. */
function matchOfName(
  fragment: Fragment,
  canonical: string,
  aliases: readonly string[] | undefined,
  minChars: number,
): number | null {
  const others = (Array.isArray(aliases) ? aliases : [])
    .map((alias) => fold(alias.trim()))
    .filter((alias) => alias.length >= 2);
  const names = canonical.length >= minChars ? [canonical, ...others] : others;
  for (const name of names) {
    for (let count = fragment.words.length; count > 0; count--) {
      const phrase = phraseOf(fragment, count);
      const written = fold(phrase);
      const largo = fragment.words.at(-count)?.distance ?? 0;
      if (written.trim() === name) return name === canonical ? 0 : largo;
      if (phrase.trim().length >= minChars && name.startsWith(written)) return largo;
    }
  }
  return null;
}

/** "torre nor" for Torre Vieja Norte: the last word begins a later one, the others stand before that. */
function matchOfLaterWord(
  { words, isClosed }: Fragment,
  canonical: string,
  minChars: number,
): number | null {
  const last = words.at(-1);
  if (isClosed || !last || last.text.length < minChars) return null;
  const beginning = fold(last.text);
  const parts = canonical.split(' ');
  let at = parts.findIndex(
    (part, index) => index > 0 && part.startsWith(beginning) && part.length > beginning.length,
  );
  if (at < 0) return null;
  let { distance } = last;
  for (const word of words.slice(0, -1).reverse()) {
    at = parts.slice(0, at).lastIndexOf(fold(word.text));
    if (at < 0) break;
    distance = word.distance;
  }
  return distance;
}
