import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { isAlsoWord, isMeantAsName } from '../../records/lines/wordNames';
import { normalizarNombre } from '../../records/names';
import { oncePerList } from '../../records/oncePerList';
import { foldText } from '../drawing/foldText';
import { filterTaggableEntities, formaCanonica } from './taggable';

/** With the one organisation or project that an entity belongs to, shown after its name. */
export type SuffixedEntity = KnowledgeEntity & { _orgSuffix?: string };

/** A name that is looked for in texts. */
export interface KnownName {
  canonical: string;
  /** Without case and accents. */
  key: string;
  /** The word that the entity has for its type. */
  tipo: string;
  /** The organization that is shown after it. */
  sufijo: string;
}

interface IndexedName extends KnownName {
  /** Where the word that the name is found by begins in its key. */
  offset: number;
  rank: number;
  /** "luz" is Luz only where the text says so. Tags are words anyway. */
  isWord: boolean;
}

/** The names by one of their words, so that only names that can stand there are tried. */
export type NameIndex = ReadonlyMap<string, readonly IndexedName[]>;

export interface FoundName {
  from: number;
  to: number;
  name: KnownName;
}

/** What can stand before and after a name. */
const EDGE = String.raw`\s\u200b\0.,;:!?'"()[\]{}<>\-/\\|`;
const WORD = new RegExp(`[^@${EDGE}]+`, 'g');
const IS_EDGE = new RegExp(`[${EDGE}]`);

export const indexNames = oncePerList(makeIndex);

function makeIndex(entities: readonly (SuffixedEntity & { _local?: boolean })[]): NameIndex {
  const names = filterTaggableEntities(entities)
    .filter(({ _local }) => !_local)
    .map((entity) => ({
      canonical: formaCanonica(entity),
      key: normalizarNombre(entity.canonical_name),
      tipo: entity.entity_type || entity.type || 'default',
      sufijo: entity._orgSuffix ?? '',
      isWord: tipoDeEntidad(entity) !== 'entity' && isAlsoWord(entity.canonical_name),
    }))
    .filter(({ key }) => key.length >= 2)
    .sort((a, b) => b.key.length - a.key.length);

  const index = new Map<string, IndexedName[]>();
  for (const [rank, name] of names.entries()) {
    const word = name.key.match(WORD)?.[0];
    if (!word) continue;
    const sameWord = index.get(word) ?? [];
    index.set(word, sameWord);
    sameWord.push({ ...name, rank, offset: name.key.indexOf(word) });
  }
  return index;
}

/** The names that stand in a text as words of their own. Where two overlap, the longer one wins. */
export function namesIn(original: string, index: NameIndex): FoundName[] {
  if (index.size === 0) return [];
  const { text, sourceOf } = foldText(original);
  const candidates: (FoundName & { rank: number })[] = [];
  for (const { 0: word, index: at } of text.matchAll(WORD)) {
    for (const name of index.get(word) ?? []) {
      const start = at - name.offset;
      if (start < 0 || !text.startsWith(name.key, start)) continue;
      const [from, to] = [sourceOf(start), sourceOf(start + name.key.length)];
      if (name.isWord && !isMeantAsName(original, from, to)) continue;
      if (isBegun(original, from) && isEdge(original[to])) {
        candidates.push({ from, to, name, rank: name.rank });
      }
    }
  }
  if (candidates.length === 0) return [];

  const taken: { from: number; to: number }[] = fieldsIn(original);
  const isFree = ({ from, to }: FoundName) =>
    taken.every((other) => to <= other.from || from >= other.to);
  return candidates
    .sort((a, b) => a.rank - b.rank || a.from - b.from)
    .filter((found) => isFree(found) && taken.push(found));
}

/** "@" may stand before a name, as in a chat, but not between the halves of a mail address. */
const isBegun = (text: string, from: number) =>
  isEdge(text[from - 1]) || (text[from - 1] === '@' && isEdge(text[from - 2]));

const isEdge = (character: string | undefined) => !character || IS_EDGE.test(character);

/** What is computed holds variables, not names. */
const fieldsIn = (text: string) =>
  Array.from(text.matchAll(/\{\{.*?\}\}/gs), ({ 0: field, index }) => ({
    from: index,
    to: index + field.length,
  }));
