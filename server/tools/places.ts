import type { Herramienta } from '../../src/records/task';
import type { Database } from '../database/database';
import { assignments, json, type SqlText, sql } from '../database/sql';
import { projectForPlace } from './atlasProjects';
import { targetField } from './pairs';
import type { Place } from './place';
import type { Round } from './round';
import type { RemoteSite, Tool, ToolSession } from './tool';

/** Those in use. */
export const placesOf = (
  db: Database,
  where: SqlText,
): Promise<(Place & { tool: Herramienta; is_down: boolean })[]> =>
  db.many(sql`
    select tool_places.*, tool_sites.tool, failure is not null as is_down,
      json_build_object('external_id', tool_sites.external_id, 'url', url) as site
    from tool_places
    join tool_sites on tool_sites.id = site_id
    join tool_grants on tool_grants.id = grant_id
    where sync_enabled and not is_gone and ${where} order by tool_places.id`);

/** Where these tasks are, were sent or shall be. */
export async function placesAbout(
  { services, tool }: Pick<Round, 'services' | 'tool'>,
  taskIds: readonly number[],
): Promise<Set<number>> {
  const target = targetField({ tool });
  return new Set(
    await services.db.ids(sql`
      select tool_places.id from tool_places join tool_sites on tool_sites.id = site_id
      where tool = ${tool.name} and exists (
        select from tasks left join tool_tasks on task_id = tasks.id
        where tasks.id = any(${taskIds}) and tasks.workspace_id = tool_sites.workspace_id and (
          place_id = tool_places.id or asked ->> 'place' = tool_places.external_id
          or outside ->> ${target} = tool_places.external_id
          or (default_since is not null and tool_tasks.external_id is null)))`),
  );
}

/**
 * Reads which lists or projects there are. What somebody chose for one of them stays, also for one that is
 * archived there or out of sight, until it is back.
 */
export async function readPlaces(
  db: Database,
  session: ToolSession,
  tool: Tool,
  site: RemoteSite & { id: number },
): Promise<void> {
  const found = await tool.places(session, site);
  await db.transaction(async (inside) => {
    for (const { external_id, ...place } of found) {
      const { name, key = null, category = null, space_name = null, folder_name = null } = place;
      await inside.run(sql`
        insert into tool_places (site_id, external_id, name, key, category, space_name, folder_name)
        values (${site.id}, ${external_id}, ${name}, ${key}, ${category}, ${space_name}, ${folder_name})
        on conflict (site_id, external_id) do update set name = excluded.name, key = excluded.key,
          category = excluded.category, space_name = excluded.space_name,
          folder_name = excluded.folder_name, is_gone = false,
          read_until = case when not tool_places.is_gone then tool_places.read_until end`);
    }
    await inside.run(sql`
      update tool_places set is_gone = true where site_id = ${site.id}
        and not external_id = any(${found.map(({ external_id }) => external_id)})`);
    await untieLost(inside);
    await inside.run(sql`update tool_sites set listed_at = now() where id = ${site.id}`);
  });
}

/** The statuses of a place in use, and the project of the atlas that stands for it. */
export async function readDetails(
  db: Database,
  session: ToolSession,
  tool: Tool,
  workspaceId: string,
  place: Place,
): Promise<Place> {
  const { statuses, issue_type = null, required = [] } = await tool.placeDetails(session, place);
  const entity_id =
    place.entity_id ??
    (await db.transaction((inside) => projectForPlace(inside, workspaceId, tool.name, place)));
  const known = { issue_type, required, entity_id };
  await db.run(sql`
    update tool_places set ${assignments(known)}, statuses = ${json(statuses)}
    where id = ${place.id}`);
  return { ...place, statuses, issue_type, entity_id };
}

/** Tasks whose list or project is gone, or doesn't take part any more, are like all others. */
export async function untieLost(db: Database): Promise<void> {
  await db.run(sql`
    update tasks set outside = outside - 'clickup_list' - 'jira_issue' - 'estado_externo'
    from tool_tasks
    where task_id = tasks.id and (outside ? 'clickup_list' or outside ? 'jira_issue')
      and not exists (select from outside_ties where outside_ties.task_id = tasks.id)`);
}
