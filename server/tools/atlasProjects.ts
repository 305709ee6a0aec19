import { ALIAS_DE_LUGAR } from '../../src/records/outsideTools';
import type { Herramienta } from '../../src/records/task';
import { ensureEntities } from '../atlas/entities';
import { otherNames } from '../atlas/names';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';
import type { RemoteEpic } from './tool';

interface Named {
  external_id: string;
  name: string;
}

/** The project of the atlas that stands for a list or project of a tool. */
export const projectForPlace = (
  db: Database,
  workspaceId: string,
  tool: Herramienta,
  { external_id, name }: Named,
): Promise<number | null> =>
  projectFor(db, workspaceId, { name, tool, alias: `${ALIAS_DE_LUGAR[tool]}${external_id}` });

/**
 * An epic stays the project that it once was, whatever either of them is called since. One that lies in the
 * trash isn't made anew.
 */
export async function projectForEpic(
  db: Database,
  workspaceId: string,
  { id, name }: RemoteEpic,
): Promise<number | null> {
  const alias = `jira_epic_${id}`;
  const known = await db.maybe<{ id: number }>(sql`
    select id from knowledge_entities
    where workspace_id = ${workspaceId} and type = 'project' and ${alias} = any(aliases)
    order by deleted_at is not null, id limit 1`);
  return known?.id ?? projectFor(db, workspaceId, { name, tool: 'jira', alias });
}

/** One that bears its name already, else a new one. Null where that name means something else. */
async function projectFor(
  db: Database,
  workspaceId: string,
  { name, tool, alias }: { name: string; tool: Herramienta; alias: string },
): Promise<number | null> {
  const given = [{ canonical_name: name, type: 'project' }];
  const { ids } = await ensureEntities(db, { workspaceId, userId: null }, given);
  const entity = await db.maybe<{ id: number; canonical_name: string; aliases: string[] }>(sql`
    select id, canonical_name, aliases from knowledge_entities
    where id = ${ids[0] ?? null} and type = 'project'`);
  if (!entity) return null;
  const names = otherNames(entity.canonical_name, [...entity.aliases, alias]);
  await db.run(sql`
    update knowledge_entities set ${assignments({ ...names, external_source: tool })}
    where id = ${entity.id}`);
  return entity.id;
}
