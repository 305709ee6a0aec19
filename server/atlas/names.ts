import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';
import { type Acting, noteHistory } from './history';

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

/** Takes a further name off whoever else has it, so that something can bear it. Answers who did. */
export async function freeAlias(
  db: Database,
  acting: Acting,
  name: string,
  bearer = 0,
): Promise<number[]> {
  const key = normalizarNombre(name);
  const called = await db.many<{ id: number; canonical_name: string; aliases: string[] }>(sql`
    select id, canonical_name, aliases from knowledge_entities
    where workspace_id = ${acting.workspaceId} and deleted_at is null and ${key} = any(alias_keys)
      and id <> ${bearer}
    order by id for update`);
  for (const { id, canonical_name, aliases } of called) {
    const left = aliases.filter((alias) => normalizarNombre(alias) !== key);
    await db.run(sql`
      update knowledge_entities
      set ${assignments({ ...otherNames(canonical_name, left) })}, updated_at = now()
      where id = ${id}`);
  }
  const detalle = { antes: { alias: name }, despues: { alias: null } };
  await noteHistory(db, { ...acting, accion: 'editada', detalle }, ...called);
  return called.map(({ id }) => id);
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
