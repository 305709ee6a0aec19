/*
 * Reads what is shown for one entity: its stored article, what people contributed, and the links
 * that lead from it and to it. `hasNews` is a condition to be placed inside a larger query, and
 * `readArticle` selects it as `is_stale`, so staleness is worked out at each reading and not only
 * taken from the stored flag. The query around it has to supply `is_stale` and `built_at`, and the
 * entity under the alias `entity`.
 */
import type { AtlasPage } from '../../../src/records/atlas';
import type { Database } from '../../database/database';
import { column, sql } from '../../database/sql';
import { contributionsTo } from './contributions';

/** Since the article about `entity` was written, something came in that tells of it. */
export const hasNews = sql`(
  is_stale
  or exists (
    select 1 from meeting_entities join meetings on id = meeting_id
    where entity_id = entity.id and deleted_at is null and meetings.updated_at > built_at)
  or exists (
    select 1 from document_entities join documents on id = document_id
    where entity_id = entity.id and deleted_at is null and documents.updated_at > built_at)
  or exists (
    select 1 from daily_notes
    where daily_notes.workspace_id = entity.workspace_id and daily_notes.updated_at > built_at
      and position(lower(canonical_name) in lower(content)) > 0))`;

/** The article about an entity, which may never have been written. */
export async function readArticle(db: Database, id: number): Promise<AtlasPage> {
  // Swapping the two columns turns the same query from links into backlinks.
  const linked = (mine: 'from_entity_id' | 'to_entity_id', other: typeof mine) =>
    db.many<AtlasPage['links'][number]>(sql`
      select id, canonical_name as name
      from atlas_page_links join knowledge_entities on id = ${column(other)}
      where ${column(mine)} = ${id} and deleted_at is null order by name_key`);
  const aportes = await contributionsTo(db, id);
  // Without contributions the key `aportes` is left out altogether, as spreading `false` adds
  // nothing.
  return {
    page: await db.maybe(sql`
      select body_md, summary, ${hasNews} as is_stale, built_at, citations
      from atlas_pages join knowledge_entities entity on entity.id = entity_id
      where entity_id = ${id}`),
    ...(aportes.length > 0 && { aportes }),
    links: await linked('from_entity_id', 'to_entity_id'),
    backlinks: await linked('to_entity_id', 'from_entity_id'),
  };
}
