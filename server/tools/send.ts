import { estadoDeTarea } from '../../src/records/task';
import { json, sql } from '../database/sql';
import { isOpen } from '../tasks/list';
import { ToolError } from './ask';
import {
  agreeing,
  awaitCounterpart,
  type Pair,
  pair,
  pairs,
  sideOf,
  targetField,
  tiesTo,
  UNREAD,
} from './pairs';
import { type Place, untieLost } from './places';
import { FIELDS, type Field, reconcile, statusFor } from './reconcile';
import type { Round } from './round';
import type { RemoteFields } from './tool';

/** Takes there what changed here: tasks that go into another list, changed ones, and new ones. */
export async function sendChanges(round: Round): Promise<void> {
  const { places, tool, workspaceId, services } = round;
  const { db } = services;
  const open = places.filter(({ sync_direction }) => sync_direction === 'both');
  if (open.length === 0) return;
  const target = targetField(round);
  const targetOf = (task: Pair) =>
    open.find(({ external_id }) => external_id === task.outside[target]);

  // What was read here lost the digits after the thousandth.
  const changed = await pairs(
    db,
    round,
    sql`tasks.workspace_id = ${workspaceId} and deleted_at is null and not is_apart
      and place_id = any(${open.map(({ id }) => id)})
      and date_trunc('milliseconds', updated_at) > matched_at`,
  );
  for (const task of changed) {
    const place = open.find(({ id }) => id === task.place_id);
    const next = targetOf(task);
    if (!place) continue;
    const moved =
      next && next !== place && (await attempt(round, task, () => move(round, next, task)));
    const { seen } = moved || task;
    const sides = { here: sideOf(task), there: seen.there ?? {}, newer: 'here' } as const;
    const { toThere } = reconcile(seen, sides);
    await sendFields(round, moved ? next : place, moved || task, toThere);
  }

  const isNowhere = sql`not exists (
    select from tool_tasks as others
    where others.task_id = tasks.id and others.external_id is not null
      and (others.tool = ${tool.name} or (others.place_id is not null and not others.is_apart)))`;
  // What was created without an answer takes a moment until it is listed there.
  const isAwaited = sql`exists (
    select from tool_tasks as others
    where others.task_id = tasks.id and others.external_id is null and others.failure is null
      and others.matched_at > now() - interval '1 minute')`;
  const isWanted = sql`tasks.outside ->> ${target} = any(${open.map((place) => place.external_id)})`;
  const usual = open.find(({ default_since }) => default_since !== null);
  const isUsual = sql`source_type not in ('clickup', 'jira')
    and coalesce(tasks.outside ->> 'clickup_target_list_id',
      tasks.outside ->> 'jira_target_project_id') is null
    and created_at > ${usual?.default_since ?? 'infinity'}`;
  const fresh = await pairs(
    db,
    round,
    sql`tasks.workspace_id = ${workspaceId} and ${isOpen} and ${isNowhere} and not ${isAwaited}
      and (${isWanted} or (${isUsual}))`,
  );
  for (const task of fresh) {
    const place = targetOf(task) ?? usual;
    if (place) await attempt(round, task, () => create(round, place, task));
  }
}

/** The tool's own word for a field. The same status as before is none to send. */
export function fieldsFor(place: Place, task: Pair, fields: readonly Field[]): RemoteFields {
  const wanted = statusFor(place, estadoDeTarea(task), task.outside.estado_externo?.nombre);
  const isNew = wanted && wanted.nombre !== task.seen.there?.estado;
  const all: RemoteFields = {
    title: task.title,
    description: task.description ?? '',
    due_date: task.due_date,
    start_date: task.start_date,
    ...(isNew ? { estado: wanted.nombre } : {}),
  };
  return Object.fromEntries(fields.map((field) => [field, all[field]]));
}

/** Changes the counterpart of a task in these fields. */
async function sendFields(
  round: Round,
  place: Place,
  task: Pair,
  fields: readonly Field[],
): Promise<void> {
  const { tool, session, services, stats } = round;
  const { external_id: id } = task;
  const changes = fieldsFor(place, task, fields);
  if (id === null) return;
  if (Object.values(changes).every((value) => value === undefined)) {
    const seen = agreeing(task.seen, sideOf(task), task.seen.there ?? {}, fields);
    await services.db.run(sql`
      update tool_tasks set seen = ${json(seen)}, matched_at = ${task.updated_at}
      where task_id = ${task.id} and external_id = ${id}`);
    return;
  }
  await attempt(round, task, async () => {
    const remote = await tool.change(session, place, id, changes);
    await settle(round, place, { task, remote, fields });
    stats.pushed_upd += 1;
  });
}

async function create(round: Round, place: Place, task: Pair): Promise<void> {
  const { tool, session, stats } = round;
  const { estado, ...fields } = fieldsFor(place, task, FIELDS);
  // A new task begins where the list or project lets it begin.
  const isBegun = estadoDeTarea(task) !== 'pending' || task.outside.estado_externo;
  await awaitCounterpart(round.services.db, round, task.id);
  const remote = await tool.create(session, place, isBegun ? { ...fields, estado } : fields);
  await settle(round, place, { task, remote, fields: FIELDS, isNew: true });
  stats.pushed_new += 1;
}

/** What else changed in the task is still to be sent. */
async function move(round: Round, place: Place, task: Pair): Promise<Pair> {
  const { tool, session, stats } = round;
  const remote = await tool.move(session, place, task.external_id ?? '');
  const before = { ...task, updated_at: UNREAD };
  const moved = await settle(round, place, { task: before, remote, fields: [] });
  stats.pushed_upd += 1;
  return { ...moved, updated_at: task.updated_at };
}

interface Sent {
  task: Pair;
  remote: Awaited<ReturnType<Round['tool']['create']>>;
  fields: readonly Field[];
  /** It says from now on that it shall live there. */
  isNew?: boolean;
}

/** Remembers what both sides say after a request, and shows the task's place and status here. */
export async function settle(
  round: Pick<Round, 'services' | 'tool' | 'workspaceId' | 'touched'>,
  place: Place,
  { task, remote, fields, isNew = false }: Sent,
): Promise<Pair> {
  const chosen = isNew ? { [targetField(round)]: place.external_id } : {};
  const ties = { ...tiesTo(round, place, remote), ...chosen };
  const outside = { ...task.outside, ...ties };
  const seen = agreeing(task.seen, sideOf({ ...task, outside }), remote.fields, fields);
  await round.services.db.transaction(async (db) => {
    await db.run(sql`
      update tasks set outside = outside || ${json(ties)}
      where id = ${task.id}`);
    const readAt = task.updated_at;
    await pair(db, round, { taskId: task.id, place, remote, seen, readAt });
  });
  round.touched.add(task.id);
  return { ...task, outside, seen };
}

/** Its counterpart was deleted. One of ours can be sent anew when somebody chooses a place for it. */
async function goOnAlone({ services, tool }: Round, taskId: number): Promise<void> {
  const alone = { [targetField({ tool })]: 'none' };
  await services.db.transaction(async (db) => {
    await db.run(sql`
      update tool_tasks set is_apart = true where task_id = ${taskId} and tool = ${tool.name}`);
    await untieLost(db);
    const ours = await db.run(sql`
      update tasks set outside = outside || ${json(alone)}
      where id = ${taskId} and source_type <> ${tool.name}`);
    if (ours) {
      await db.run(sql`delete from tool_tasks where task_id = ${taskId} and tool = ${tool.name}`);
    }
  });
}

/** One task that the tool refuses doesn't keep the others from getting there. */
async function attempt<Done>(
  round: Round,
  task: Pair,
  work: () => Promise<Done>,
): Promise<Done | undefined> {
  const { services, stats, tool } = round;
  try {
    return await work();
  } catch (error) {
    if (!(error instanceof ToolError) || error.trouble === 'caida' || error.trouble === 'ocupada') {
      throw error;
    }
    if (error.trouble === 'no_esta' && task.external_id) {
      await goOnAlone(round, task.id);
      return undefined;
    }
    stats.errors.push(`${task.title}: ${error.message}`);
    await services.db.run(
      sql`update tool_tasks set failure = ${error.message}
        where task_id = ${task.id} and tool = ${tool.name}
          and external_id is not distinct from ${task.external_id}`,
    );
    return undefined;
  }
}
