import { hasNews } from '../atlas/article/read';
import { writeArticle } from '../atlas/article/write';
import type { EntityRow } from '../atlas/entities';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';
import { localTime } from '../localTime';
import type { Services } from '../services';

/** The hour at which nobody works, where the owner of the workspace lives. */
const AT_NIGHT = 3;
/** How many articles a workspace gets in one night. */
const MOST = 20;
/** Recaps and documents that make an entity worth an article. */
const WORTH = 2;

/** Writes the articles of the atlas that don't know the latest yet. */
export const articles: Job = {
  name: 'articles',
  minutes: 60,
  async run(services, round, stopping) {
    const workspaces = await services.db.many<{ id: string; timezone: string | null }>(sql`
      select workspace_id as id, min(timezone) as timezone
      from workspace_members left join profiles on profiles.user_id = workspace_members.user_id
      where role = 'owner' group by workspace_id order by workspace_id`);
    for (const { id, timezone } of workspaces) {
      if (stopping.aborted) return;
      if (localTime(round, timezone).hour === AT_NIGHT) await writeNews(services, id, stopping);
    }
  },
};

export async function writeNews(
  services: Pick<Services, 'db' | 'settings'>,
  workspaceId: string,
  signal: AbortSignal,
): Promise<void> {
  const entities = await services.db.many<EntityRow>(sql`
    select id, canonical_name, name_key, aliases, type, confianza, context, description,
      null as self_of
    from knowledge_entities entity left join atlas_pages on entity_id = id
    join (
      select entity_id as counted, count(*) as things from entity_appearances
      where workspace_id = ${workspaceId} and kind in ('recap', 'documento')
      group by entity_id) as appearances on counted = id
    where workspace_id = ${workspaceId} and deleted_at is null and confianza = 'confirmada'
      and things >= ${WORTH} and (entity_id is null or ${hasNews})
    order by things desc, id limit ${MOST}`);
  for (const entity of entities) {
    if (signal.aborted) return;
    await writeArticle(services, { workspaceId, userId: null }, entity, signal).catch((error) =>
      console.error('[articles]', entity.id, error),
    );
  }
}
