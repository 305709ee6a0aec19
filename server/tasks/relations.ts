import { z } from 'zod';
import type { EntityTypeKey } from '../../src/records/entity';
import { normalizarNombre } from '../../src/records/names';
import { LISTA_DE_TIPO } from '../../src/records/task';
import type { Database } from '../database/database';
import { column, json, type SqlText, sql } from '../database/sql';
import { text } from '../input';
import { REFERENCES } from '../limits';
import { refuse } from '../refusal';
import { chooseOutsideStatus, followTarget } from '../tools/choices';
import { keepItsProjects } from '../tools/ties';

/** Which entity types the lists of a record of relations hold. Some lists go by two names. */
const typesOfList = {
  people: ['person'],
  persons: ['person'],
  organizations: ['organization'],
  clients: ['organization'],
  projects: ['project'],
  entities: ['entity', 'category'],
  tags: ['entity', 'category'],
} satisfies Record<string, EntityTypeKey[]>;

/** An entity by its id, or by its name where whoever sends it knows no more. */
const reference = z
  .union([
    text.transform((name) => ({ id: null, canonical_name: null, name })),
    z.object({
      id: z.union([z.number(), z.string()]).nullish(),
      canonical_name: text.nullish(),
      name: text.nullish(),
    }),
  ])
  .transform(({ id, canonical_name, name }) => {
    const known = Number(id || Number.NaN);
    return Number.isSafeInteger(known)
      ? { id: known }
      : { nameKey: normalizarNombre(canonical_name ?? name) };
  });
export const references = z.array(reference).max(500);
type Reference = z.output<typeof reference>;

const list = references.nullish();

export const relatedEntities = z.object({
  people: list,
  persons: list,
  organizations: list,
  clients: list,
  projects: list,
  entities: list,
  tags: list,
  /** Where an outside tool is to create the task; "none" is an answer too. */
  clickup_target_list_id: text.nullish(),
  jira_target_project_id: text.nullish(),
  /** The status that it shall have in its outside tool. */
  estado_externo_pedido: z.object({ nombre: text }).nullish(),
});
type GivenRelations = z.infer<typeof relatedEntities>;

/** What the atlas is linked from here. */
type Linking = 'task' | 'definition' | 'event';

const links = (owner: Linking) => column(`${owner}_entities`);
const ownerId = (owner: Linking) => column(`${owner}_id`);

/** The entities that each of these is about, under the lists that they belong to. */
export async function relationsOf(
  db: Database,
  owner: Linking,
  ids: readonly number[],
): Promise<Map<number, EntityLists>> {
  const found = new Map(ids.map((id) => [id, emptyLists()]));
  const rows = await db.many<{ owner: number; id: number; name: string; type: EntityTypeKey }>(sql`
    select ${ownerId(owner)} as owner, id, canonical_name as name, type
    from ${links(owner)} join knowledge_entities on id = entity_id
    where ${ownerId(owner)} = any(${ids}) and deleted_at is null
    order by name_key`);
  for (const { owner: of, type, ...entity } of rows) {
    found.get(of)?.[LISTA_DE_TIPO[type]].push(entity);
  }
  return found;
}

/** Tasks or decisions with what they are about. */
export async function withRelations<Row extends { id: number }>(
  db: Database,
  owner: Linking,
  rows: readonly Row[],
): Promise<(Row & { related_entities: Partial<EntityLists> })[]> {
  const ids = rows.map(({ id }) => id);
  const related = await relationsOf(db, owner, ids);
  return rows.map((row) => ({ ...row, related_entities: related.get(row.id) ?? {} }));
}

type EntityLists = Record<(typeof LISTA_DE_TIPO)[EntityTypeKey], { id: number; name: string }[]>;

const emptyLists = (): EntityLists => ({
  people: [],
  organizations: [],
  projects: [],
  entities: [],
});

/** Changes the lists that are given, whole; the others stay. */
export async function changeRelations(
  db: Database,
  workspaceId: string,
  taskId: number,
  given: GivenRelations,
): Promise<void> {
  if (given.estado_externo_pedido) {
    await chooseOutsideStatus(db, taskId, given.estado_externo_pedido.nombre);
  }
  await replaceLinks(db, workspaceId, 'task', taskId, given);
  await keepItsProjects(db, taskId);

  const { clickup_target_list_id, jira_target_project_id } = given;
  const outside = Object.fromEntries(
    Object.entries({ clickup_target_list_id, jira_target_project_id }).filter(
      ([, value]) => value !== undefined,
    ),
  );
  if (Object.keys(outside).length === 0) return;
  await db.run(sql`update tasks set outside = outside || ${json(outside)} where id = ${taskId}`);
  await followTarget(db, taskId);
}

/** Ties a task or decision to the entities of the given lists, and to no others of those kinds. */
export async function replaceLinks(
  db: Database,
  workspaceId: string,
  owner: Linking,
  id: number,
  given: GivenRelations,
): Promise<void> {
  const lists = givenLists(given);
  const types = lists.flatMap(([name]) => typesOfList[name]);
  const wanted = lists.flatMap(([, items]) => items);
  // What lies in the trash isn't shown, so nobody meant to take it off.
  await db.run(sql`
    delete from ${links(owner)} using knowledge_entities
    where ${ownerId(owner)} = ${id} and id = entity_id and deleted_at is null
      and type = any(${types}) and not (${isOneOf(wanted)})`);
  await link(db, workspaceId, owner, id, wanted);
}

/** Every entity in the lists, whatever list it stands in. */
export function allIn(given: GivenRelations | null | undefined): Reference[] {
  return given ? givenLists(given).flatMap(([, items]) => items) : [];
}

/** The ids of all entities in the lists that the workspace has. */
export function idsOf(
  db: Database,
  workspaceId: string,
  given: GivenRelations | null | undefined,
): Promise<number[]> {
  return db.ids(sql`
    select id from knowledge_entities
    where workspace_id = ${workspaceId} and deleted_at is null and (${isOneOf(allIn(given))})`);
}

/**
 * Adds entities of the same workspace. One that has gone meanwhile is left out: it must not keep
 * the others from being saved.
 */
export async function link(
  db: Database,
  workspaceId: string,
  owner: Linking,
  id: number,
  entities: readonly Reference[],
): Promise<void> {
  if (entities.length === 0) return;
  await db.run(sql`
    insert into ${links(owner)} (${ownerId(owner)}, entity_id)
    select ${id}, id from knowledge_entities
    where workspace_id = ${workspaceId} and deleted_at is null and (${isOneOf(entities)})
    on conflict do nothing`);
}

/** The same for many at once. */
export async function linkEach(
  db: Database,
  workspaceId: string,
  owner: Linking,
  owners: readonly { id: number; entities: readonly Reference[] }[],
): Promise<void> {
  const about = owners.flatMap(({ id, entities }) =>
    entities.map((entity) => ({ owner: id, ...entity })),
  );
  if (about.length > REFERENCES) refuse(413, 'El texto es demasiado largo.');
  await db.run(sql`
    with about as (
      select * from jsonb_to_recordset(${json(about)}) as about (owner bigint, id bigint, "nameKey" text)),
    entities as (
      select id, name_key from knowledge_entities
      where workspace_id = ${workspaceId} and deleted_at is null)
    insert into ${links(owner)} (${ownerId(owner)}, entity_id)
    select owner, id from about join entities using (id)
    union select owner, entities.id from about join entities on name_key = "nameKey"
    on conflict do nothing`);
}

export async function unlink(
  db: Database,
  taskId: number,
  entities: readonly Reference[],
): Promise<void> {
  await db.run(sql`
    delete from task_entities using knowledge_entities
    where task_id = ${taskId} and id = entity_id and (${isOneOf(entities)})`);
  await keepItsProjects(db, taskId);
}

function givenLists(given: GivenRelations): [keyof typeof typesOfList, Reference[]][] {
  const names = Object.keys(typesOfList) as (keyof typeof typesOfList)[];
  return names.flatMap((name) => {
    const items = given[name];
    return items ? [[name, items] as [typeof name, Reference[]]] : [];
  });
}

function isOneOf(entities: readonly Reference[]): SqlText {
  const ids = entities.flatMap((entity) => ('id' in entity ? entity.id : []));
  const names = entities.flatMap((entity) => ('nameKey' in entity ? entity.nameKey : []));
  return sql`id = any(${ids}::bigint[]) or name_key = any(${names}::text[])`;
}
