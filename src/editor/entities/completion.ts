import type { KnowledgeEntity } from '../../records/entity';
import { oncePerList } from '../../records/oncePerList';
import { fragmentOf, phraseOf } from './fragment';
import { filterTaggableEntities, formaCanonica } from './taggable';

/** A name that can complete itself, with its other names. All but `canonical` are in lower case. */
interface Completable {
  canonical: string;
  key: string;
  aliases: string[];
}

/** Case doesn't count, accents do: what was typed stays, and only the rest is added. */
const keyOf = (name: string) => name.trim().replace(/\s+/g, ' ').toLowerCase();

/** Longest first. */
export const indexCompletions = oncePerList((entities: readonly KnowledgeEntity[]): Completable[] =>
  filterTaggableEntities(entities)
    .map((entity) => ({
      canonical: formaCanonica(entity),
      key: keyOf(formaCanonica(entity)),
      aliases: (Array.isArray(entity.aliases) ? entity.aliases : [])
        .map(keyOf)
        .filter((alias) => alias.length >= 2),
    }))
    .filter(({ key }) => key.length >= 2)
    .sort((a, b) => b.key.length - a.key.length),
);

/** What is missing of the name that `text` ends with. */
export function completionOf(text: string, index: readonly Completable[]): string | null {
  const phrase = phraseOf(fragmentOf(text)).toLowerCase();
  if (phrase.trim().length < 2) return null;
  for (const { canonical, key, aliases } of index) {
    // A name that is finished stays as it was written.
    if ([key, ...aliases].some((name) => `${name} ` === phrase)) return null;
    const rest = key.startsWith(phrase) && canonical.slice(phrase.length);
    if (rest) return rest;
  }
  return null;
}
