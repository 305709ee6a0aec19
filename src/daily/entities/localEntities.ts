import type { DetectedEntities } from '../../records/dailyNote';
import type { EntityTypeKey, KnowledgeEntity } from '../../records/entity';
import { normalizarNombre } from '../../records/names';

/** Somebody or something that the notes name. `_local` says that the atlas doesn't know of it. */
export type NamedEntity = KnowledgeEntity & { _local?: true };

const KINDS = [
  ['people', 'person'],
  ['projects', 'project'],
  ['organizations', 'organization'],
] as const satisfies [keyof DetectedEntities, EntityTypeKey][];

const SHORTEST = 2;

/** What was found in a note, as entities that nobody has saved. */
export const localEntitiesOf = (detected: DetectedEntities): NamedEntity[] =>
  KINDS.flatMap(([list, type]) =>
    (detected[list] ?? [])
      .map((item) => (typeof item === 'string' ? item : (item.name ?? '')).trim())
      .filter((name) => name.length >= SHORTEST)
      .map((name) => ({
        id: `local:${normalizarNombre(name)}`,
        canonical_name: name,
        type,
        _local: true as const,
      })),
  );

/** Each name once: who is in the atlas counts, and a longer name takes in a shorter one that isn't. */
export function deduplicarEntidades(entities: readonly NamedEntity[]): NamedEntity[] {
  const byKey = new Map<string, NamedEntity>();
  for (const entity of entities) {
    const key = normalizarNombre(entity.canonical_name);
    const first = byKey.get(key);
    if (key && (!first || (first._local && !entity._local))) byKey.set(key, entity);
  }
  const keys = [...byKey.keys()];
  const isPart = (key: string) => keys.some((other) => other !== key && other.includes(key));
  return [...byKey]
    .filter(([key, { _local }]) => !_local || !isPart(key))
    .map(([, entity]) => entity);
}
