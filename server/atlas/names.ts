import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';

/** Further names of an entity as they are stored: each once, and none that only repeats its own. */
export function otherNames(
  canonicalName: string,
  names: readonly string[],
): { aliases: string[]; alias_keys: string[] } {
  const own = normalizarNombre(canonicalName);
  const byKey = new Map<string, string>();
  for (const name of names) {
    const key = normalizarNombre(name);
    if (key && key !== own && !byKey.has(key)) byKey.set(key, name);
  }
  return { aliases: [...byKey.values()], alias_keys: [...byKey.keys()] };
}

/** Everything that somebody or something of the atlas is called, whether it is confirmed or not. */
export async function allNames(db: Database, workspaceId: string): Promise<string[]> {
  const entities = await db.many<{ names: string[] }>(sql`
    select array_prepend(canonical_name, aliases) as names from knowledge_entities
    where workspace_id = ${workspaceId} and deleted_at is null`);
  return entities.flatMap(({ names }) => names);
}

/** Gives an entity a name that no other one bears. The old one may stay as an alias. */
export async function setName(
  db: Database,
  id: number,
  name: string,
  { keepOld }: { keepOld: boolean },
): Promise<void> {
  const before = await db.one<{ canonical_name: string; aliases: string[] }>(
    sql`select canonical_name, aliases from knowledge_entities where id = ${id}`,
  );
  const others = keepOld ? [...before.aliases, before.canonical_name] : before.aliases;
  const names = {
    canonical_name: name,
    name_key: normalizarNombre(name),
    ...otherNames(name, others),
  };
  await db.run(
    sql`update knowledge_entities set ${assignments(names)}, updated_at = now() where id = ${id}`,
  );
}
