import { setTimeout as wait } from 'node:timers/promises';
import type { SyncStats } from '../../src/records/outsideTools';
import type { Herramienta } from '../../src/records/task';
import { sql } from '../database/sql';
import { announceChange } from '../frame';
import type { Services } from '../services';
import { ToolError } from './ask';
import { bringChanges } from './bring';
import { openSession, TOOLS } from './grants';
import { type Place, placesOf, readDetails, readPlaces } from './places';
import type { Round } from './round';
import { sendChanges } from './send';
import type { RemoteSite } from './tool';

interface Site extends RemoteSite {
  id: number;
  grant_id: number;
  is_listed: boolean;
}

export const noStats = (): SyncStats => ({
  pulled_new: 0,
  pulled_upd: 0,
  pushed_new: 0,
  pushed_upd: 0,
  conflicts: 0,
  errors: [],
});

/**
 * Brings the tasks of a workspace and those of a tool into step. It answers at once where there is no
 * connection. `catalogue` also reads anew which lists or projects there are.
 */
export async function matchTasks(
  services: Services,
  workspaceId: string,
  tool: Herramienta,
  { catalogue = false } = {},
): Promise<SyncStats> {
  const stats = noStats();
  const sites = await services.db.many<Site>(sql`
    select tool_sites.id, grant_id, external_id, name, url,
      coalesce(listed_at > now() - interval '1 hour', false) as is_listed
    from tool_sites join tool_grants on tool_grants.id = grant_id
    where tool_sites.workspace_id = ${workspaceId} and tool_sites.tool = ${tool} and failure is null
    order by tool_sites.id`);
  for (const site of sites) {
    if (!(await takeTurn(services, site.id))) continue;
    const touched = new Set<number>();
    const staying = setInterval(() => void stay(services, site.id), STAY_EVERY);
    try {
      const session = await openSession(services, site.grant_id);
      const given = { services, workspaceId, tool: TOOLS[tool], session, stats, touched };
      await matchSite(given, site, catalogue || !site.is_listed);
    } catch (error) {
      if (!(error instanceof ToolError)) throw error;
      stats.errors.push(`${site.name}: ${error.message}`);
    } finally {
      clearInterval(staying);
      await services.db.run(sql`
        update tool_sites set busy_until = null, matched_at = now() where id = ${site.id}`);
      if (touched.size > 0) announceChange(services, workspaceId, 'tasks', 'UPDATE', [...touched]);
    }
  }
  return stats;
}

async function matchSite(given: Omit<Round, 'places'>, site: Site, isNew: boolean): Promise<void> {
  const { services, workspaceId, tool, session } = given;
  const { db } = services;
  if (isNew) await readPlaces(db, session, tool, site);
  const places: Place[] = [];
  for (const place of await placesOf(db, sql`site_id = ${site.id}`)) {
    const isKnown = !isNew && place.statuses.length > 0;
    places.push(isKnown ? place : await readDetails(db, session, tool, workspaceId, place));
  }
  const round: Round = { ...given, places };
  for (const place of places) await bringChanges(round, place);
  await sendChanges(round);
}

/** Whoever matches a site says so again and again: a server that was ended in between keeps nobody waiting. */
const TURN = '45 seconds';
const STAY_EVERY = 15_000;
const LOOKS = 120;

const stay = ({ db }: Services, siteId: number) =>
  db
    .run(sql`update tool_sites set busy_until = now() + ${TURN}::interval where id = ${siteId}`)
    .catch((error) => console.warn('[tools]', error));

/** Two rounds at once would create the same task twice. Whoever comes second waits for the first. */
async function takeTurn({ db }: Services, siteId: number): Promise<boolean> {
  for (let look = 0; look < LOOKS; look += 1) {
    const taken = await db.run(sql`
      update tool_sites set busy_until = now() + ${TURN}::interval
      where id = ${siteId} and (busy_until is null or busy_until < now())`);
    if (taken) return true;
    await wait(500);
  }
  return false;
}
