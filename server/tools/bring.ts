import { estadoLocalDe } from '../../src/records/outsideTools';
import { CAMPOS_DE_ESTADO, estadoDeTarea } from '../../src/records/task';
import { type Database, QueryError } from '../database/database';
import { json, sql } from '../database/sql';
import { type TaskFields, taskChanges } from '../tasks/changes';
import { projectForEpic } from './atlasProjects';
import { type Asked, awaited, isAsAsked, WRITTEN } from './awaited';
import { agreeing, type Pair, pair, pairs, sideOf, targetField, tiesTo, UNREAD } from './pairs';
import type { Place } from './place';
import { FIELDS, type Field, reconcile, type Seen, type Side } from './reconcile';
import type { Round } from './round';
import type { RemoteTask } from './tool';

/**
 * Brings here what changed in a list or project since the last time. One that was interrupted goes on where it
 * stopped. Answers the tasks that are open there, where that was asked for.
 */
export async function bringChanges(round: Round, place: Place): Promise<Set<string> | null> {
  const { tool, session, services } = round;
  const { read_until: since, reading_at: from } = place;
  const begun = new Date().toISOString();
  const named = new Set<string>();
  let latest = from ?? since;
  for await (const page of tool.tasksSince(session, place, { since, from })) {
    for (const remote of page) {
      named.add(remote.id);
      await bringStorable(round, place, remote);
      if (!latest || remote.updated > latest) latest = remote.updated;
    }
    await services.db.run(sql`
      update tool_places set reading_at = ${latest} where id = ${place.id}`);
  }
  await services.db.run(sql`
    update tool_places set read_until = ${latest}, reading_at = null, read_at = ${begun},
      compared_at = coalesce(compared_at, now())
    where id = ${place.id}`);
  return since || from ? null : named;
}

/** What the database can't hold, such as a year with five digits, doesn't keep the others from coming. */
export async function bringStorable(round: Round, place: Place, remote: RemoteTask): Promise<void> {
  try {
    await bring(round, place, remote);
  } catch (error) {
    if (!(error instanceof QueryError && UNSTORABLE.test(error.code ?? ''))) throw error;
    round.stats.errors.push(`${remote.fields.title}: No se puede guardar acá.`);
  }
}

const UNSTORABLE = /^(22|54)/;

interface Known {
  id: number;
  task_id: number | null;
  is_apart: boolean;
  /** Nothing has changed there since it was last looked at. */
  is_read: boolean;
}

export async function bring(round: Round, place: Place, remote: RemoteTask): Promise<void> {
  const { services, workspaceId, tool } = round;
  await services.db.transaction(async (db) => {
    const known = await db.maybe<Known>(sql`
      select id, task_id, is_apart,
        coalesce(read_as = ${remote.updated} and place_id = ${place.id}, false) as is_read
      from tool_tasks
      where workspace_id = ${workspaceId} and tool = ${tool.name} and external_id = ${remote.id}`);
    const asked = known ? undefined : await awaited(db, round, remote);
    const its = known ?? asked;
    if (!its) return bringNew(db, round, place, remote);
    await db.run(sql`select from tasks where id = ${its.task_id} for update`);
    const [task] = await pairs(
      db,
      round,
      sql`tasks.id = ${its.task_id} and tasks.workspace_id = ${workspaceId}
        and tool_tasks.id = ${its.id}`,
    );
    if (known?.is_read && task?.outside.estado_externo) return;
    const own = task && asked ? { ...task, ...askedFor(place, asked, remote) } : task;
    // What was deleted here stays so, and what shall be here alone does.
    if (own && !own.is_deleted && !(await livesElsewhere(db, own, its))) {
      return takeOver(db, round, { place, remote, task: own });
    }
    if (!asked) {
      // Should somebody bring it back, it is looked at again.
      if (own?.is_deleted) {
        await db.run(sql`
          update tool_tasks set read_as = null, matched_at = ${UNREAD} where id = ${its.id}`);
      }
      return;
    }
    await db.run(sql`
      update tool_tasks set external_id = ${remote.id}, asked = null, home = ${remote.place},
        place_id = ${own?.is_deleted ? null : place.id}, seen = ${json(own?.seen ?? {})},
        is_apart = ${own ? !own.is_deleted : false}
      where id = ${asked.id}`);
  });
}

/** Somebody wanted it to be here alone, or in the other tool. */
const livesElsewhere = async (
  db: Database,
  task: Pair,
  { id, is_apart }: Pick<Known, 'id' | 'is_apart'>,
) =>
  is_apart ||
  Boolean(
    await db.maybe(sql`
      select from tool_tasks
      where task_id = ${task.id} and id <> ${id} and place_id is not null and not is_apart`),
  );

/** How both put it when the one asked for the other, in the list that it was sent to. */
const askedFor = (place: Place, { asked }: Asked, remote: RemoteTask): Partial<Pair> => ({
  home: asked.place,
  seen: createdAs(place, asked, remote),
});

async function bringNew(
  db: Database,
  round: Round,
  place: Place,
  remote: RemoteTask,
): Promise<void> {
  if (place.scope === 'mine' && !remote.isMine) return;
  const { workspaceId, tool, stats, touched } = round;
  const { title, description, due_date, start_date = null } = remote.fields;
  if (remote.isEpic) {
    await projectForEpic(db, workspaceId, { id: remote.id, name: title });
    return;
  }
  if (remote.closed && remote.closed < oldestOf(round, place)) return;
  const { id } = await db.one<{ id: number }>(sql`
    insert into tasks (workspace_id, title, description, due_date, start_date, source_type, outside,
      completed_at)
    values (${workspaceId}, ${title}, ${description}, ${due_date}, ${start_date}, ${tool.name},
      ${json(tiesTo(round, place, remote))}, ${remote.closed})
    returning id`);
  const estado = CAMPOS_DE_ESTADO[estadoLocalDe(place, remote.status)];
  await db.run(sql`update tasks set ${taskChanges(estado)} where id = ${id}`);
  const [task] = await pairs(db, round, sql`tasks.id = ${id}`);
  if (!task) return;
  const seen = agreeing({}, sideOf(task), remote.fields, FIELDS);
  await pair(db, round, { taskId: id, place, remote, seen, readAt: null, isRead: true });
  stats.pulled_new += 1;
  touched.add(id);
}

const MONTH = 30 * 86_400_000;

/** What was done before doesn't come: of Jira a month, of ClickUp nothing older than the connection. */
const oldestOf = ({ tool }: Round, place: Place): string =>
  tool.name === 'jira' ? new Date(Date.now() - MONTH).toISOString() : (place.enabled_at ?? '');

/** What it doesn't say yet is still to be sent; what it says otherwise, somebody has changed there. */
function createdAs(place: Place, asked: Asked['asked'], { fields, status }: RemoteTask): Seen {
  const here = { ...asked.here };
  const there: Side = { ...fields };
  for (const field of WRITTEN) {
    if (isAsAsked(asked, fields, field)) continue;
    if (fields[field]) there[field] = asked.there?.[field] ?? null;
    else delete here[field];
  }
  // Where no status was asked for, it began with the first one.
  if (asked.there?.estado) delete here.estado;
  else if (estadoLocalDe(place, status) !== 'pending') delete there.estado;
  return { here, there };
}

interface Meeting {
  place: Place;
  remote: RemoteTask;
  task: Pair;
}

/** Takes over what is newer there. What is newer here is left for what is sent next. */
async function takeOver(
  db: Database,
  round: Round,
  { place, remote, task }: Meeting,
): Promise<void> {
  const there = remote.fields;
  const isOnlyRead = place.sync_direction === 'in';
  const here = isOnlyRead ? (task.seen.here ?? sideOf(task)) : sideOf(task);
  const newer =
    isOnlyRead || Date.parse(remote.updated) > Date.parse(task.updated_at) ? 'there' : 'here';
  const { toHere, toThere, conflicts } = reconcile(task.seen, { here, there, newer });
  const isMoved = task.place_id !== place.id;
  round.stats.conflicts += conflicts;

  const changes = changesOf(place, task, remote, toHere);
  // Not where somebody has just chosen another status, which is about to be sent.
  const status = toThere.includes('estado') ? task.outside.estado_externo : undefined;
  const ties = tiesTo(round, place, remote, status);
  const target = targetField(round);
  const chosen = targetOf(task, place, task.outside[target]);
  const outside = { ...ties, ...(chosen ? { [target]: chosen } : {}) };
  if (changes.status && remote.closed) {
    await db.run(sql`
      update tasks set completed_at = coalesce(completed_at, ${remote.closed}) where id = ${task.id}`);
  }
  if (toHere.length > 0 || isMoved || differs(task.outside, outside)) {
    await db.run(sql`
      update tasks set ${taskChanges(changes)}, outside = outside || ${json(outside)}
      where id = ${task.id}`);
    round.stats.pulled_upd += 1;
    round.touched.add(task.id);
  }
  const [after = task] = await pairs(db, round, sql`tasks.id = ${task.id}`);
  const agreed = FIELDS.filter((field) => !toThere.includes(field));
  const seen = agreeing(task.seen, sideOf(after), there, agreed);
  await pair(db, round, {
    taskId: task.id,
    place,
    remote,
    seen,
    readAt: UNREAD,
    isRead: true,
    failure: toHere.length > 0 ? null : task.failure,
  });
}

/** Only a list that isn't the one where it was is a wish to have it elsewhere. */
function targetOf(task: Pair, place: Place, chosen: string | null | undefined): string | null {
  if (chosen === 'none') return task.is_gone ? place.external_id : chosen;
  if (!chosen) return task.external_id === null ? place.external_id : null;
  return task.home !== null && chosen !== task.home ? chosen : place.external_id;
}

const differs = (before: object, outside: object): boolean =>
  Object.entries(outside).some(
    ([name, value]) =>
      JSON.stringify(sorted(value)) !==
      JSON.stringify(sorted((before as Record<string, unknown>)[name])),
  );

/** The database keeps the fields of a record in an order of its own. */
const sorted = (value: unknown) =>
  value && typeof value === 'object' ? Object.entries(value).sort() : value;

function changesOf(
  place: Place,
  task: Pair,
  { fields, status }: RemoteTask,
  taken: readonly Field[],
): TaskFields {
  const changes: TaskFields = {};
  if (taken.includes('title')) changes.title = fields.title;
  if (taken.includes('description')) changes.description = fields.description;
  if (taken.includes('due_date')) changes.due_date = fields.due_date;
  if (taken.includes('start_date')) changes.start_date = fields.start_date ?? null;
  const estado = estadoLocalDe(place, status);
  const isNews = taken.includes('estado') && estado !== estadoDeTarea(task);
  return isNews ? { ...changes, ...CAMPOS_DE_ESTADO[estado] } : changes;
}
