import type { EntityTypeKey, KnowledgeEntity } from '../../src/records/entity';
import { requireAnswerable } from '../answers';
import { guestsOfEntities } from '../boards/guests';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { zoneOf } from '../localTime';
import { refuse } from '../refusal';

const isOtherMember = (userId: string): SqlText => sql`
  (self_of <> ${userId} and exists (
    select 1 from workspace_members
    where workspace_members.workspace_id = knowledge_entities.workspace_id
      and user_id = self_of))`;

const fields = (userId: string): SqlText => sql`
  id, workspace_id, canonical_name, aliases, type, confianza, probable, evidencia, context,
  description, relations_cache, is_favorite, external_source, linked_email, link_status,
  linked_user_id, link_permission, created_at, updated_at,
  coalesce(self_of = ${userId}, false) as es_yo, ${isOtherMember(userId)} as es_miembro`;

/** Which of the entities that nobody has confirmed come along. */
export type Shadows = 'none' | 'all' | 'probable only';

const shadowCondition: Record<Shadows, SqlText> = {
  none: sql`and confianza = 'confirmada'`,
  all: sql``,
  'probable only': sql`and confianza = 'sombra' and probable`,
};

const moment = (column: SqlText) =>
  sql`to_char(${column} at time zone 'UTC', 'YYYY-MM-DD"T"HH24:MI:SS.MS"Z"')`;

/**
 * The entities of a workspace by name. There may be thousands: they come as one piece of JSON, which leaves
 * out what is empty.
 */
export async function listEntities(
  db: Database,
  workspaceId: string,
  userId: string,
  {
    type,
    shadows,
    ids,
  }: { type?: EntityTypeKey | undefined; shadows: Shadows; ids?: readonly number[] | undefined },
): Promise<KnowledgeEntity[]> {
  const among = (id: SqlText) => (ids ? sql`and ${id} = any(${ids})` : sql``);
  await requireAnswerable(
    db,
    sql`select octet_length(concat(context, description, relations_cache)) as size
      from knowledge_entities
      where workspace_id = ${workspaceId} and deleted_at is null ${among(sql`id`)}`,
  );
  const zone = await zoneOf(db, userId);
  const day = sql`(date at time zone ${zone}::text)::date`;
  const { entities } = await db.one<{ entities: KnowledgeEntity[] | null }>(sql`
    with active_days as (
      -- How many of them came after each: on those the workspace had something to tell, but not this.
      select day, row_number() over (order by day desc) - 1 as later from (
        select ${day} as day from meetings where workspace_id = ${workspaceId}
        union select date from daily_notes where workspace_id = ${workspaceId}) as days),
    mentions as (
      select entity_id, max(${day}) as last_day,
        count(distinct ${day}) filter (where deleted_at is null) as days
      from meeting_entities join meetings on meetings.id = meeting_id
      where workspace_id = ${workspaceId} ${among(sql`entity_id`)} group by entity_id)
    select json_agg(json_strip_nulls(row_to_json(entity))) as entities
    from (
      select id, workspace_id, canonical_name, aliases, type, confianza,
        nullif(probable, false) as probable, nullif(evidencia, 0) as evidencia,
        nullif(context, '') as context, nullif(description, '') as description, relations_cache,
        nullif(is_favorite, false) as is_favorite, external_source, linked_email, link_status,
        linked_user_id, link_permission, ${moment(sql`created_at`)} as created_at,
        ${moment(sql`updated_at`)} as updated_at, nullif(self_of = ${userId}, false) as es_yo,
        nullif(${isOtherMember(userId)}, false) as es_miembro,
        appearances as occurrence_count,
        case when confianza = 'sombra' then coalesce(mentions.days, 0) end as dias_con_mencion,
        case when confianza = 'sombra' then coalesce(later, 0) end as dias_activos_sin_mencion
      from knowledge_entities
      left join (
        select entity_id, count(*) as appearances from entity_appearances
        where workspace_id = ${workspaceId} ${among(sql`entity_id`)} group by entity_id) as counted on entity_id = id
      left join mentions on mentions.entity_id = id
      left join active_days on day = last_day
      where workspace_id = ${workspaceId} and deleted_at is null ${shadowCondition[shadows]}
        ${type ? sql`and type = ${type}` : sql``} ${among(sql`id`)}
      order by name_key) as entity`);
  return withGuests(db, workspaceId, entities ?? []);
}

/** With those who see their tasks from outside, on boards. */
async function withGuests(
  db: Database,
  workspaceId: string,
  entities: KnowledgeEntity[],
): Promise<KnowledgeEntity[]> {
  const guestsOf = await guestsOfEntities(db, workspaceId);
  if (guestsOf.size === 0) return entities;
  return entities.map((entity) => {
    const invitados = guestsOf.get(Number(entity.id));
    return invitados ? { ...entity, invitados } : entity;
  });
}

export async function readEntity(
  db: Database,
  userId: string,
  id: number,
): Promise<KnowledgeEntity> {
  const [entity] = await readEntities(db, userId, [id]);
  return entity ?? refuse(404, 'Esa etiqueta no existe o ya no está.');
}

export async function readEntities(
  db: Database,
  userId: string,
  ids: readonly number[],
): Promise<KnowledgeEntity[]> {
  const entities = await db.many<KnowledgeEntity>(sql`
    select ${fields(userId)} from knowledge_entities
    where id = any(${ids}) order by array_position(${ids}::bigint[], id)`);
  const [first] = entities;
  return first?.workspace_id ? withGuests(db, first.workspace_id, entities) : entities;
}
