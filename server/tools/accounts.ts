/*
 * Lists a workspace's connected sites with their places, and writes the settings that decide what
 * is synchronised and where new tasks go. One query reads sites and places together, and its rows
 * are then shaped by tool. Removing a site and switching a place off both finish with `untieLost`,
 * once the rows have changed. `default_since` marks the place that takes new tasks, and both
 * `changePlace` and `toggleDefault` write it.
 */
import type { CuentaExterna, LugarExterno } from '../../src/records/outsideTools';
import type { Herramienta } from '../../src/records/task';
import type { Database } from '../database/database';
import { assignments, json, sql } from '../database/sql';
import { untieLost } from './places';

interface StoredSite {
  id: number;
  name: string;
  url: string | null;
  account_name: string;
  failure: string | null;
  created_at: string;
  is_listed: boolean;
  places: LugarExterno[];
}

/** The ClickUp workspaces or Jira sites of a workspace, with their lists or projects. */
export async function accountsOf(
  db: Database,
  workspaceId: string,
  tool: Herramienta,
): Promise<CuentaExterna[]> {
  // Over no rows `json_agg` gives null, so `coalesce` turns a site without places into an empty
  // list.
  const sites = await db.many<StoredSite>(sql`
    select tool_sites.id, name, url, account_name, failure, tool_sites.created_at,
      listed_at is not null as is_listed, coalesce((
      select json_agg(place order by lower(place.name), place.id) from (
        select places.id, external_id, site_id as account_id, name, space_name, folder_name, key,
          category, sync_enabled, sync_direction, scope, default_since is not null as is_default_target,
          status_map, statuses, required as obligatorios,
          (select count(*) from tool_tasks where place_id = places.id and external_id is not null)
            as tareas,
          (select count(*) from tool_tasks where place_id = places.id and tool_tasks.failure is not null)
            as errores
        from tool_places as places where site_id = tool_sites.id and not is_gone) as place), '[]') as places
    from tool_sites join tool_grants on tool_grants.id = grant_id
    where tool_sites.workspace_id = ${workspaceId} and tool_sites.tool = ${tool}
    order by tool_sites.id`);
  // A Jira site whose `listed_at` is null gets no `projects` field at all, which differs from an
  // empty list.
  return sites.map(({ name, url, account_name, failure, is_listed, places, ...site }) => ({
    ...site,
    status: failure === null ? 'active' : 'caida',
    display_name: account_name,
    sync_error: failure,
    ...(tool === 'clickup'
      ? { team_name: name, lists: places }
      : {
          site_name: name,
          site_url: url ?? '',
          webhook_activo: false,
          ...(is_listed && { projects: places }),
        }),
  }));
}

/** Its tasks stay, as tasks like all others. */
export async function removeSite(db: Database, siteId: number): Promise<void> {
  await db.run(sql`delete from tool_sites where id = ${siteId}`);
  // Grants without a workspace are people's own, which `sessionOfGuest` looks for, and need no
  // site. This runs after the site is gone, or that site would still hold its grant.
  await db.run(sql`
    delete from tool_grants
    where workspace_id is not null and not exists (select from tool_sites where grant_id = tool_grants.id)`);
  await untieLost(db);
}

type PlaceChanges = Pick<
  Partial<LugarExterno>,
  'sync_enabled' | 'sync_direction' | 'scope' | 'status_map'
>;

export async function changePlace(
  db: Database,
  placeId: number,
  { status_map, ...changes }: PlaceChanges,
): Promise<void> {
  // What wasn't wanted before may be now.
  const isWider = changes.sync_enabled || changes.scope === 'all';
  // Compared with `false`, since undefined means that the setting isn't being changed.
  const takesNone = changes.sync_enabled === false || changes.sync_direction === 'in';
  // With `read_until` and `reading_at` both null, `bringChanges` starts without a lower limit.
  // `enabled_at` is the date before which closed ClickUp tasks aren't brought in.
  const fields = {
    ...changes,
    ...(status_map ? { status_map: json(status_map) } : {}),
    ...(isWider ? { read_until: null, reading_at: null } : {}),
    ...(changes.sync_enabled ? { enabled_at: sql`now()` } : {}),
    ...(takesNone ? { default_since: null } : {}),
  };
  if (Object.values(fields).every((value) => value === undefined)) return;
  await db.run(sql`update tool_places set ${assignments(fields)} where id = ${placeId}`);
  if (changes.sync_enabled === false) await untieLost(db);
}

/** One place of the workspace takes the new tasks, or none. */
export async function toggleDefault(
  db: Database,
  workspaceId: string,
  placeId: number,
): Promise<void> {
  // The `case` has no `else`, so the former default becomes null. If 7 is the default, toggling 9
  // dates 9 and clears 7; toggling 9 again leaves none.
  await db.run(sql`
    update tool_places
    set default_since = case when tool_places.id = ${placeId} and default_since is null then now() end
    from tool_sites where tool_sites.id = site_id and workspace_id = ${workspaceId}
      and (tool_places.id = ${placeId} or default_since is not null)`);
}
