import type { KnowledgeEntity } from '../../records/entity';
import { lastWordsOf, phraseOf } from './fragment';
import { filterTaggableEntities, formaCanonica } from './taggable';

/** The word around the cursor, and what stands before it. */
export interface CaretText {
  /** The line up to the cursor; what is no text in it counts as one NUL character. */
  before: string;
  /** The rest of the word after the cursor. */
  tail: string;
}

/** A name to write in the place of what stands around the cursor. */
export interface Proposal {
  entity: KnowledgeEntity;
  /** How many characters before the cursor it replaces. */
  matchLen: number;
}

/** What a word ends at. Hyphens and underscores belong to it. */
const EDGE = String.raw`\s\0,.;:!?()[\]{}<>"'/\\@#$%^&*+=|\x60~`;
const WORD_BEFORE = new RegExp(`[^${EDGE}]*$`);
const WORD_AFTER = new RegExp(`^[^${EDGE}]*`);

const SHORTEST = 3;
const MOST = 6;

export const wordAfter = (text: string) => WORD_AFTER.exec(text)?.[0] ?? '';

/** The entities whose names begin with the last words, or have a later word that begins with the last one. */
export function proposeNames(
  { before, tail }: CaretText,
  entities: readonly KnowledgeEntity[],
): Proposal[] {
  const prefix = (WORD_BEFORE.exec(before)?.[0] ?? '').toLowerCase();
  if (prefix.length < SHORTEST) return [];
  const phrases = phrasesOf(before.slice(before.lastIndexOf('\0') + 1).toLowerCase());

  const proposals = new Map<string, Proposal>();
  for (const entity of filterTaggableEntities(entities)) {
    const canonical = formaCanonica(entity);
    if (proposals.has(canonical)) continue;
    const names = namesOf(entity, canonical.toLowerCase());
    const phrase = names
      .flatMap((name) => phrases.find(({ text }) => fits(name, text, prefix)) ?? [])
      .at(0);
    const isWritten = phrase?.text === canonical.toLowerCase() && !tail;
    if (isWritten) continue;
    const laterWord = canonical.toLowerCase().split(' ').slice(1);
    const matchLen =
      phrase?.length ?? (laterWord.some((word) => word.startsWith(prefix)) ? prefix.length : 0);
    if (matchLen) proposals.set(canonical, { entity, matchLen });
    if (proposals.size === MOST) break;
  }
  return [...proposals.values()];
}

/** What the last words may be the beginning of, longest first, and how much of the text that takes up. */
function phrasesOf(text: string): { text: string; length: number }[] {
  const written = lastWordsOf(text);
  return written.words.flatMap(({ text: word, distance }, index) => {
    const phrase = phraseOf(written, written.words.length - index);
    // A name may follow a bracket or a comma without a blank.
    const skipped = word.length - (WORD_BEFORE.exec(word)?.[0].length ?? 0);
    const whole = { text: phrase, length: distance };
    return skipped ? [whole, { text: phrase.slice(skipped), length: distance - skipped }] : [whole];
  });
}

const fits = (name: string, phrase: string, prefix: string) =>
  phrase.length >= prefix.length && name.startsWith(phrase);

function namesOf({ aliases }: KnowledgeEntity, canonical: string): string[] {
  const others = (Array.isArray(aliases) ? aliases : [])
    .map((alias) => alias.trim().replace(/\s+/g, ' ').toLowerCase())
    .filter((alias) => alias.length >= 2);
  return canonical.length >= SHORTEST ? [canonical, ...others] : others;
}
