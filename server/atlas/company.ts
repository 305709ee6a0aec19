import type { AtlasGraphEdges, EntityInsights } from '../../src/records/atlas';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { countMaterial } from './article/material';
import type { EntityRow } from './entities';

/** What names more than this is a list, which says nothing of who belongs together and would pair each with all. */
const MOST_NAMED = 100;
/** What names the fewest says most, and comes first where there are more. Counting so many takes two seconds. */
const MOST_PAIRS = 4_000_000;

/**
 * Pairs of entities that appear in the same recaps, documents, tasks… Of n things, x hold the one, y the
 * other and t both: `lift` is how many times more than by chance, and `npmi` the same between -1 (never
 * together) and 1 (never apart). It joins as little as it can: after an import the database still takes all tables for
 * small, and would go through one of them for each row of the other.
 */
function pairs(workspaceId: string, which: SqlText, entityId: number | null = null): SqlText {
  // How often each appears counts over all things; pairs of one entity are only in those that hold it.
  const isLookedAt = entityId === null ? sql`true` : sql`${entityId} = any(entities)`;
  return sql`
    with appearances as materialized (
      select entity_id, kind, item_id from entity_appearances where workspace_id = ${workspaceId}),
    named as (
      select array_agg(entity_id) as entities,
        sum(case when count(*) <= ${MOST_NAMED} then count(*) * count(*) else 0 end)
          over (order by count(*), kind, item_id) as pairs
      from appearances join knowledge_entities on id = entity_id and deleted_at is null
      group by kind, item_id),
    told as materialized (
      select row_number() over () as thing, entities, ${isLookedAt} as is_looked_at
      from named where pairs <= ${MOST_PAIRS}),
    counted as (
      select thing, is_looked_at, entity_id, count(*) over (partition by entity_id) as held
      from told, unnest(entities) as entity_id),
    things as materialized (
      select array_agg(entity_id) as entities, array_agg(held) as weights, count(*) as named
      from counted where is_looked_at group by thing),
    together as (
      select one.entity_id as from_id, other.entity_id as to_id, count(*)::float8 as t,
        min(one.held)::float8 as x, min(other.held)::float8 as y,
        (select count(*) from told)::float8 as n
      from things, unnest(entities, weights) as one (entity_id, held),
        unnest(entities, weights) as other (entity_id, held)
      where named <= ${MOST_NAMED} and one.entity_id <> other.entity_id and ${which}
      group by one.entity_id, other.entity_id)
    select from_id, to_id, t::int as together, t * n / (x * y) as lift,
      case when t = n then 1 else ln(t * n / (x * y)) / ln(n / t) end as npmi
    from together`;
}

export async function graphEdges(
  db: Database,
  workspaceId: string,
  limits: { min_together: number; min_npmi: number; limit: number },
): Promise<AtlasGraphEdges> {
  const wiki = await db.many<{ pair: [number, number] }>(sql`
    select json_build_array(from_entity_id, to_entity_id) as pair
    from atlas_page_links
    join knowledge_entities one on one.id = from_entity_id and one.deleted_at is null
    join knowledge_entities other on other.id = to_entity_id and other.deleted_at is null
    where one.workspace_id = ${workspaceId}`);
  const found = await db.many<{
    from_id: number;
    to_id: number;
    npmi: number;
    together: number;
    in_shadow: boolean;
  }>(sql`
    select from_id, to_id, npmi, together, 'sombra' in (one.confianza, other.confianza) as in_shadow
    from (${pairs(workspaceId, sql`one.entity_id < other.entity_id`)}) as pairs
    join knowledge_entities one on one.id = from_id
    join knowledge_entities other on other.id = to_id
    where 'sombra' in (one.confianza, other.confianza)
      or together >= ${limits.min_together} and npmi >= ${limits.min_npmi}
    order by npmi desc, together desc`);
  return {
    wiki: wiki.map(({ pair }) => pair),
    semantic: found
      .filter(({ in_shadow }) => !in_shadow)
      .slice(0, limits.limit)
      .map(({ in_shadow: _, ...edge }) => edge),
    sombras: found
      .filter(({ in_shadow }) => in_shadow)
      .slice(0, limits.limit)
      .map(({ from_id, to_id, together: veces }) => ({ from_id, to_id, veces })),
  };
}

interface InsightOptions {
  limit: number;
  /** In how many things an entity has to appear before anything is concluded. */
  min_chunks: number;
  min_npmi: number;
  min_together: number;
  /** Leaves out what is a saved relation already. */
  only_new: boolean;
}

export async function entityInsights(
  db: Database,
  workspaceId: string,
  entity: EntityRow,
  options: InsightOptions,
): Promise<EntityInsights> {
  const { id } = entity;
  const { n } = await db.one<{ n: number }>(
    sql`select count(*) as n from entity_appearances where entity_id = ${id}`,
  );
  const company = await db.many<
    EntityInsights['relations'][number] & { npmi: number; is_saved: boolean }
  >(sql`
    select to_id as id, canonical_name as name, type, together, lift, npmi,
      exists (
        select 1 from entity_relations
        where from_entity_id in (${id}, to_id) and to_entity_id in (${id}, to_id)) as is_saved
    from (${pairs(workspaceId, sql`one.entity_id = ${id}`, id)}) as pairs
    join knowledge_entities on knowledge_entities.id = to_id
    order by npmi desc, together desc, to_id`);
  const telling = company.filter(
    ({ together, npmi, is_saved }) =>
      n >= options.min_chunks &&
      together >= options.min_together &&
      npmi >= options.min_npmi &&
      !(options.only_new && is_saved),
  );
  return {
    similar: [],
    relations: telling
      .slice(0, options.limit)
      .map(({ npmi: _npmi, is_saved: _saved, ...relation }) => relation),
    cooccurrence: company.map(({ id: other, together }) => ({ id: other, together })),
    centroid_chunks: await countMaterial(db, workspaceId, entity),
  };
}

/** Of each kind, so that a list of thousands stays light. */
const KEPT = 6;

/**
 * Keeps with each project, organization and person in whose company it appears more than by chance. People are
 * told of the others, and not of each other.
 */
export async function rememberCompany(db: Database, workspaceId: string): Promise<number> {
  return db.run(sql`
    with company as materialized (
      select from_id, other.canonical_name as name, other.type, npmi, together,
        row_number() over (
          partition by from_id, other.type order by npmi desc, together desc, to_id) as place
      from (${pairs(workspaceId, sql`true`)}) as pairs
      join knowledge_entities own on own.id = from_id and own.confianza = 'confirmada'
      join knowledge_entities other on other.id = to_id and other.confianza = 'confirmada'
      where together >= 2 and npmi >= 0.1 and (other.type = 'project' or other.type <> own.type)),
    told as materialized (
      select from_id, jsonb_build_object('relations', jsonb_agg(
        jsonb_build_object('entity_name', name, 'entity_type', type)
        order by npmi desc, together desc, name)) as cache
      from company where place <= ${KEPT} group by from_id),
    now_known as materialized (
      select id as own_id, cache from knowledge_entities left join told on from_id = id
      where workspace_id = ${workspaceId} and deleted_at is null)
    update knowledge_entities set relations_cache = cache from now_known
    where id = own_id and relations_cache is distinct from cache`);
}
