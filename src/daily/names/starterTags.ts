import type { DetectedEntities } from '../../records/dailyNote';
import type { KnowledgeEntity } from '../../records/entity';
import { normalizarNombre } from '../../records/names';
import { KINDS, type NameKind, nombresDe } from './matchNames';

export interface StarterTag {
  type: NameKind;
  canonical_name: string;
}

const MOST_TAGS = 12;

/** Oneself is in every atlas from the first day. */
export const estaVacio = (atlas: readonly KnowledgeEntity[]): boolean =>
  atlas.every(({ es_yo }) => es_yo);

/** What an empty atlas could begin with: the first names of the notes, people before all. */
export function starterTags(
  notes: readonly DetectedEntities[],
  atlas: readonly KnowledgeEntity[] = [],
): StarterTag[] {
  const taken = new Set(atlas.map(({ canonical_name }) => normalizarNombre(canonical_name)));
  const tags: StarterTag[] = [];
  for (const [type, list] of KINDS) {
    for (const name of notes.flatMap((names) => nombresDe(names[list] ?? olderList(names, list)))) {
      const key = normalizarNombre(name);
      if (!key || taken.has(key)) continue;
      taken.add(key);
      tags.push({ type, canonical_name: name.trim() });
    }
  }
  return tags.slice(0, MOST_TAGS);
}

const olderList = ({ clients }: DetectedEntities, list: string) =>
  list === 'organizations' ? clients : undefined;
