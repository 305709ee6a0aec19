import type { KnowledgeEntity } from '../entity';
import { byFirstName } from '../firstNames';
import { normalizarNombre } from '../names';
import { plegar } from '../search';
import { byAnyName, goesOnAsName, knownNamesOf, nameFinder } from './names';

/** Shorter names stand for too much to tell what a task is about. */
const SHORTEST = 3;

type Named = Pick<
  KnowledgeEntity,
  'canonical_name' | 'aliases' | 'type' | 'entity_type' | 'confianza'
>;

/**
 * Whom and what titles of tasks name. People also go by their first names, as long as the atlas has nobody else who is
 * called so and no further name follows.
 */
export function namedInTitles<Entity extends Named>(
  entities: readonly Entity[],
): (title: string) => Entity[] {
  const of = byAnyName(entities);
  const called = byFirstName(entities);
  const names = knownNamesOf(entities);
  const find = nameFinder({ ...names, people: [...called.keys(), ...names.people] });
  // "C++" is long enough, and "C" isn't "C++".
  const isLong = (title: string, name: string, at: number, end: number) =>
    end - at >= SHORTEST || (name.length >= SHORTEST && plegar(title).startsWith(plegar(name), at));
  return (title) =>
    find(title)
      .filter(({ name, at, end }) => isLong(title, name, at, end))
      .flatMap(({ name, end }) => {
        const person = goesOnAsName(title, end) ? undefined : called.get(normalizarNombre(name));
        return of(name) ?? person ?? [];
      });
}
