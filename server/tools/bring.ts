import { estadoLocalDe } from '../../src/records/outsideTools';
import { CAMPOS_DE_ESTADO, estadoDeTarea } from '../../src/records/task';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { type TaskFields, taskChanges } from '../tasks/changes';
import { projectForEpic } from './atlasProjects';
import {
  agreeing,
  awaited,
  type Pair,
  pair,
  pairs,
  sideOf,
  targetField,
  tiesTo,
  UNREAD,
} from './pairs';
import type { Place } from './places';
import { FIELDS, type Field, reconcile, type Seen, type Side } from './reconcile';
import type { Round } from './round';
import type { RemoteTask } from './tool';

/** Brings here what changed in a list or project since the last time. */
export async function bringChanges(round: Round, place: Place): Promise<void> {
  const { tool, session, services } = round;
  let latest = place.read_until;
  for await (const page of tool.tasksSince(session, place, place.read_until)) {
    for (const remote of page) {
      await bring(round, place, remote);
      if (!latest || remote.updated > latest) latest = remote.updated;
    }
  }
  await services.db.run(sql`update tool_places set read_until = ${latest} where id = ${place.id}`);
}

async function bring(round: Round, place: Place, remote: RemoteTask): Promise<void> {
  const { services, workspaceId, tool } = round;
  await services.db.transaction(async (db) => {
    const known = await db.maybe<{ task_id: number | null }>(sql`
      select task_id from tool_tasks
      where workspace_id = ${workspaceId} and tool = ${tool.name} and external_id = ${remote.id}`);
    if (!known) return bringNew(db, round, place, remote);
    const [task] = await pairs(
      db,
      round,
      sql`tasks.id = ${known.task_id} and tasks.workspace_id = ${workspaceId}`,
    );
    // What was deleted here stays so, and what shall be here alone does.
    if (!task || task.is_deleted || task.is_apart) return;
    await takeOver(db, round, { place, remote, task });
  });
}

async function bringNew(
  db: Database,
  round: Round,
  place: Place,
  remote: RemoteTask,
): Promise<void> {
  const own = await awaited(db, round, remote);
  if (own) {
    const seen = createdAs(sideOf(own), remote.fields);
    return takeOver(db, round, { place, remote, task: { ...own, seen } });
  }
  if (place.scope === 'mine' && !remote.isMine) return;
  const { workspaceId, tool, stats, touched } = round;
  const { title, description, due_date, start_date = null } = remote.fields;
  if (remote.isEpic) {
    await projectForEpic(db, workspaceId, { id: remote.id, name: title });
    return;
  }
  const { id } = await db.one<{ id: number }>(sql`
    insert into tasks (workspace_id, title, description, due_date, start_date, source_type, outside)
    values (${workspaceId}, ${title}, ${description}, ${due_date}, ${start_date}, ${tool.name},
      ${json(tiesTo(round, place, remote))})
    returning id`);
  const estado = CAMPOS_DE_ESTADO[estadoLocalDe(place, remote.status)];
  await db.run(sql`update tasks set ${taskChanges(estado)} where id = ${id}`);
  const [task] = await pairs(db, round, sql`tasks.id = ${id}`);
  if (!task) return;
  const seen = agreeing({}, sideOf(task), remote.fields, FIELDS);
  await pair(db, round, { taskId: id, place, remote, seen, readAt: null });
  stats.pulled_new += 1;
  touched.add(id);
}

/** All that a task says there came from here; what it doesn't say yet is still to be sent. */
const createdAs = (here: Side, there: Side): Seen => ({
  there,
  here: Object.fromEntries(
    FIELDS.filter((field) => (here[field] || null) === (there[field] || null)).map((field) => [
      field,
      here[field],
    ]),
  ),
});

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
  const isFound = task.external_id === null;
  const follows = isFound || (isMoved && task.outside[target] && task.place_id !== null);
  const outside = { ...ties, ...(follows ? { [target]: place.external_id } : {}) };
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
  await pair(db, round, { taskId: task.id, place, remote, seen, readAt: UNREAD });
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
