import { palabrasDe } from '../../../src/records/search';
import type { KnownEntity } from '../../atlas/known';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import type { RecapMaterial } from '../material';

/** A model reads no more of a large atlas, whatever it could take. */
const MOST = 300;
/** Shorter words are in many names. */
const SHORTEST = 4;
const TYPES = new Set(['person', 'organization', 'project']);

/** Names of the atlas with their kind: first those that the words of a recap suggest, then what was in use lately. */
export async function likelyNames(
  db: Database,
  { workspace_id: workspaceId, atlas, spoken, notes }: RecapMaterial,
): Promise<string[]> {
  const lately = await db.ids(sql`
    select entity_id as id from (
      select entity_id, max(date) as at from meeting_entities join meetings on meetings.id = meeting_id
      where workspace_id = ${workspaceId} group by entity_id
      union all
      select entity_id, max(created_at) from task_entities join tasks on tasks.id = task_id
      where workspace_id = ${workspaceId} group by entity_id
    ) used group by entity_id order by max(at) desc limit ${MOST}`);
  const places = new Map(lately.map((id, place) => [id, place]));
  const words = new Set(palabrasDe(`${spoken} ${notes}`.replace(/[^\p{L}\p{N}]+/gu, ' ')));
  const isSuggested = ({ canonical_name, aliases }: KnownEntity) =>
    [canonical_name, ...aliases]
      .flatMap(palabrasDe)
      .some((word) => word.length >= SHORTEST && words.has(word));
  const placeOf = (entity: KnownEntity) =>
    isSuggested(entity) ? -1 : (places.get(entity.id) ?? MOST);
  return atlas.entities
    .filter(({ type }) => TYPES.has(type))
    .map((entity) => ({ entity, place: placeOf(entity) }))
    .sort((a, b) => a.place - b.place)
    .slice(0, MOST)
    .map(({ entity }) => `${entity.canonical_name} (${entity.type})`);
}
