import { setTimeout as wait } from 'node:timers/promises';
import type { SyncStats } from '../../src/records/outsideTools';
import type { Herramienta } from '../../src/records/task';
import { sql } from '../database/sql';
import { announceChange } from '../frame';
import type { Services } from '../services';
import { refusalOf, ToolError } from './ask';
import { bringChanges } from './bring';
import { compareOpen } from './compare';
import { openSession, TOOLS } from './grants';
import type { Place } from './place';
import { placesAbout, placesOf, readDetails, readPlaces } from './places';
import { isAboutOne, noStats, type Round } from './round';
import { sendChanges } from './send';
import type { RemoteSite } from './tool';

interface Site extends RemoteSite {
  id: number;
  grant_id: number;
  is_listed: boolean;
  is_down: boolean;
  is_paused: boolean;
}

interface Asked {
  /** Also reads anew which lists or projects there are, and compares all their open tasks. */
  catalogue?: boolean;
  /** Only the lists or projects that these tasks are about. */
  taskIds?: readonly number[] | undefined;
}

/**
 * Brings the tasks of a workspace and those of a tool into step. It answers at once where there is no
 * connection, and fails where nothing at all could be matched.
 */
export async function matchTasks(
  services: Services,
  workspaceId: string,
  tool: Herramienta,
  asked: Asked = {},
): Promise<SyncStats> {
  const stats = noStats();
  const sites = await services.db.many<Site>(sql`
    select tool_sites.id, grant_id, external_id, name, url, failure is not null as is_down,
      coalesce(paused_until > now(), false) as is_paused,
      coalesce(listed_at > now() - interval '1 hour', false) as is_listed
    from tool_sites join tool_grants on tool_grants.id = grant_id
    where tool_sites.workspace_id = ${workspaceId} and tool_sites.tool = ${tool}
    order by tool_sites.id`);
  const failures: ToolError[] = [];
  for (const site of sites) {
    const error = site.is_down
      ? refusalOf(401)
      : site.is_paused
        ? refusalOf(429)
        : await matchInTurn({ services, workspaceId, tool: TOOLS[tool], stats }, site, asked);
    if (!error) continue;
    failures.push(error);
    stats.errors.push(`${site.name}: ${error.message}`);
  }
  const [first] = failures;
  if (first && failures.length === sites.length) throw first;
  return stats;
}

/** Answers what kept all of it from being matched. */
async function matchInTurn(
  given: Pick<Round, 'services' | 'workspaceId' | 'tool' | 'stats'>,
  site: Site,
  asked: Asked,
): Promise<ToolError | null> {
  const { services, workspaceId, stats } = given;
  if (!(await takeTurn(services, site.id))) return null;
  const touched = new Set<number>();
  const staying = setInterval(() => void stay(services, site.id), STAY_EVERY);
  const matched = new Set<number>();
  try {
    const session = await openSession(services, site.grant_id);
    await matchSite({ ...given, session, touched, places: [], faults: 0 }, site, asked, matched);
    return null;
  } catch (error) {
    if (!(error instanceof ToolError)) throw error;
    const { until } = error.details;
    if (until) {
      await services.db.run(sql`
        update tool_sites set paused_until = ${until.toISOString()}
        where grant_id = ${site.grant_id}`);
    }
    if (matched.size === 0) return error;
    stats.errors.push(`${site.name}: ${error.message}`);
    return null;
  } finally {
    clearInterval(staying);
    await services.db.run(sql`
      update tool_sites set busy_until = null, matched_at = now() where id = ${site.id}`);
    if (touched.size > 0) announceChange(services, workspaceId, 'tasks', 'UPDATE', [...touched]);
  }
}

async function matchSite(
  given: Round,
  site: Site,
  { catalogue = false, taskIds }: Asked,
  matched: Set<number>,
): Promise<void> {
  const { services, workspaceId, tool, session, stats } = given;
  const { db } = services;
  const isNew = !taskIds && (catalogue || !site.is_listed);
  if (isNew) {
    // Those that are known don't wait where there are too many to be read at once.
    await db.run(sql`
      update tool_sites set listed_at = now()
      where id = ${site.id} and exists (select from tool_places where site_id = tool_sites.id)`);
    await readPlaces(db, session, tool, site).catch((error) => {
      if (!isAboutOne(given, error)) throw error;
      stats.errors.push(`${site.name}: ${error.message}`);
    });
  }
  const places: Place[] = await placesOf(db, sql`site_id = ${site.id}`);
  const round = Object.assign(given, { places });
  const concerned = taskIds && (await placesAbout(round, taskIds));
  // Where a round is interrupted, the next one begins with those that it didn't reach.
  const inTurn = places
    .filter(({ id }) => !concerned || concerned.has(id))
    .sort((a, b) => (a.read_at ?? '').localeCompare(b.read_at ?? ''));
  let failure: ToolError | undefined;
  for (const place of inTurn) {
    try {
      if (isNew || place.statuses.length === 0) {
        Object.assign(place, await readDetails(db, session, tool, workspaceId, place));
      }
      const named = await bringChanges(round, place);
      matched.add(place.id);
      // Not before: newer changes there would be overwritten, and what was created without an answer doubled.
      await sendChanges(round, place);
      if (named || catalogue || isDue(place)) await compareOpen(round, place, named);
    } catch (error) {
      if (error instanceof ToolError && !isAboutOne(round, error)) throw error;
      if (!(error instanceof ToolError)) console.error(`[tools] ${tool.name}:`, error);
      failure = error instanceof ToolError ? error : new ToolError('rechazo', UNMATCHED);
      stats.errors.push(`${place.name}: ${failure.message}`);
    }
  }
  if (failure && matched.size === 0) throw failure;
}

const UNMATCHED = 'No se pudo sincronizar.';

const HOUR = 3_600_000;

const isDue = ({ compared_at: last }: Place) => Date.parse(last ?? '') < Date.now() - HOUR;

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
