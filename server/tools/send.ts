import { estadoDeTarea } from '../../src/records/task';
import { json, sql } from '../database/sql';
import { isOpen } from '../tasks/list';
import { createThere, isAwaited } from './awaited';
import { bringStorable } from './bring';
import { agreeing, type Pair, pair, pairs, sideOf, targetField, tiesTo, UNREAD } from './pairs';
import type { Place } from './place';
import { untieLost } from './places';
import { FIELDS, type Field, reconcile, statusFor } from './reconcile';
import { isAboutOne, type Round } from './round';
import type { RemoteFields } from './tool';

/** Takes to one list or project what changed here: its tasks, which may go elsewhere, and new ones. */
export async function sendChanges(round: Round, place: Place): Promise<void> {
  if (place.sync_direction === 'in') return;
  const changed = await pairs(round.services.db, round, isChangedIn(round, place));
  for (const { id } of changed) await sendTask(round, place, id);
  const fresh = await pairs(round.services.db, round, isNewFor(round, place));
  for (const { id } of fresh) {
    // Somebody may have sent it elsewhere, or corrected it, while the others were on their way.
    const [task] = await pairs(
      round.services.db,
      round,
      sql`tasks.id = ${id} and ${isNewFor(round, place)}`,
    );
    if (task) await attempt(round, task, () => create(round, place, task));
  }
}

// What was read here lost the digits after the thousandth.
const isChangedIn = ({ workspaceId }: Round, place: Pick<Place, 'id'>) => sql`
  tasks.workspace_id = ${workspaceId} and deleted_at is null and not is_apart
  and place_id = ${place.id} and date_trunc('milliseconds', updated_at) > matched_at`;

/** How long ago somebody may have done a task before a tool that was away gets it. */
const AWAY = '7 days';

function isNewFor(round: Round, place: Place) {
  const { tool, workspaceId } = round;
  const isNowhere = sql`not exists (
    select from tool_tasks as others
    where others.task_id = tasks.id and others.external_id is not null and not others.is_gone
      and (others.tool = ${tool.name} or (others.place_id is not null and not others.is_apart)))`;
  // One for which somebody chose the list gets there, even if it was done before that.
  const isWanted = sql`tasks.outside ->> ${targetField(round)} = ${place.external_id}
    and deleted_at is null and (${isOpen} or (status = 'completed'
      and completed_at > now() - ${AWAY}::interval))`;
  const isUsual = sql`${isOpen} and source_type not in ('clickup', 'jira')
    and coalesce(tasks.outside ->> 'clickup_target_list_id',
      tasks.outside ->> 'jira_target_project_id') is null
    and created_at > ${place.default_since ?? 'infinity'}`;
  return sql`tasks.workspace_id = ${workspaceId} and ${isNowhere} and not ${isAwaited}
    and ((${isWanted}) or (${isUsual}))`;
}

async function sendTask(round: Round, place: Place, id: number): Promise<void> {
  const { services, places } = round;
  const read = async (where: Pick<Place, 'id'>) => {
    const isIt = sql`tasks.id = ${id} and ${isChangedIn(round, where)}`;
    const [task] = await pairs(services.db, round, isIt);
    return task;
  };
  let task = await read(place);
  if (!task) return;
  if (!task.is_unread && !hasNews(round, place, task)) return agree(round, task);
  // Somebody may have changed or moved it there since its list was read.
  const known = task;
  if (!(await attempt(round, known, () => lookAt(round, place, known)))) return;
  task = await read(place);
  const next = task && wishOf(round, place, task);
  let home = place;
  if (task && next) {
    const moving = task;
    if (await attempt(round, moving, () => move(round, next, moving))) home = next;
    task = await read(home);
  }
  if (task && places.includes(home)) await sendFields(round, home, task, toSend(task));
}

/** The list or project in which somebody wants it instead. */
const wishOf = (round: Round, place: Place, { outside }: Pair): Place | undefined =>
  round.places.find(
    (each) =>
      each !== place &&
      each.sync_direction === 'both' &&
      each.external_id === outside[targetField(round)],
  );

const toSend = (task: Pair): Field[] =>
  reconcile(task.seen, { here: sideOf(task), there: task.seen.there ?? {}, newer: 'here' }).toThere;

const isSomething = (changes: RemoteFields) =>
  Object.values(changes).some((value) => value !== undefined);

const hasNews = (round: Round, place: Place, task: Pair): boolean =>
  Boolean(wishOf(round, place, task)) || isSomething(fieldsFor(place, task, toSend(task)));

/** Both sides say the same, each in its words. */
async function agree({ services }: Round, task: Pair): Promise<void> {
  const seen = agreeing(task.seen, sideOf(task), task.seen.there ?? {}, toSend(task));
  // What was only read again may still have something that the tool refused.
  await services.db.run(sql`
    update tool_tasks set seen = ${json(seen)}, matched_at = ${task.updated_at},
      failure = case when matched_at = ${UNREAD} then failure end
    where task_id = ${task.id} and external_id = ${task.external_id}`);
}

/** Asks for one task, and brings what it says. One that takes part no longer goes on here alone. */
export async function lookAt(round: Round, place: Place, task: Pair): Promise<true> {
  const remote = await round.tool.task(round.session, place, task.external_id ?? '');
  const home = round.places.find(({ external_id }) => external_id === remote.place);
  await bringStorable(round, home ?? place, remote);
  if (!home || remote.isArchived) await goOnAlone(round, task);
  return true;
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

/** Changes the counterpart of a task in these fields. A status that is refused keeps none of the others here. */
async function sendFields(
  round: Round,
  place: Place,
  task: Pair,
  fields: readonly Field[],
): Promise<void> {
  const texts = fields.filter((field) => field !== 'estado');
  const parts = [texts, fields.filter((field) => field === 'estado')].filter((part) =>
    isSomething(fieldsFor(place, task, part)),
  );
  let latest = task;
  let left = parts.length;
  for (const part of parts) {
    await attempt(round, task, async () => {
      const changes = fieldsFor(place, latest, part);
      const id = task.external_id ?? '';
      const remote = await round.tool.change(round.session, place, id, changes);
      left -= 1;
      // What didn't get there is still to be sent.
      const updated_at = left === 0 ? task.updated_at : UNREAD;
      latest = await settle(round, place, {
        task: { ...latest, updated_at },
        remote,
        fields: part,
      });
    });
  }
  if (latest !== task) round.stats.pushed_upd += 1;
}

async function create(round: Round, place: Place, task: Pair): Promise<void> {
  const { session, stats, services } = round;
  const { estado, ...fields } = fieldsFor(place, task, FIELDS);
  // A new task begins where the list or project lets it begin.
  const isBegun = estadoDeTarea(task) !== 'pending' || task.outside.estado_externo;
  const remote = await createThere(services.db, round, {
    task,
    place,
    session,
    fields: isBegun ? { ...fields, estado } : fields,
  });
  await settle(round, place, { task, remote, fields: FIELDS, isNew: true });
  stats.pushed_new += 1;
}

/** What else changed in the task is still to be sent. */
async function move(round: Round, place: Place, task: Pair): Promise<true> {
  const { tool, session, stats } = round;
  const remote = await tool.move(session, place, task.external_id ?? '');
  // Each list has its own words for the same status.
  const fields = toSend(task).includes('estado') ? [] : (['estado'] as const);
  await settle(round, place, { task: { ...task, updated_at: UNREAD }, remote, fields });
  stats.pushed_upd += 1;
  return true;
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
  round: Pick<Round, 'services' | 'tool' | 'workspaceId' | 'touched' | 'stats'>,
  place: Place,
  { task, remote, fields, isNew = false }: Sent,
): Promise<Pair> {
  const { estado_externo, ...ties } = tiesTo(round, place, remote);
  const chosen = isNew ? { [targetField(round)]: place.external_id } : {};
  const isTold = fields.includes('estado');
  const told = isTold ? { estado_externo } : {};
  const outside = { ...task.outside, ...ties, ...chosen, ...told };
  const seen = agreeing(task.seen, sideOf({ ...task, outside }), remote.fields, fields);
  // Somebody may have picked another status meanwhile: theirs stays, and is sent next.
  const isAsRead = sql`status = ${task.status} and backlog = ${task.backlog}
    and coalesce(outside -> 'estado_externo', 'null') = ${json(task.outside.estado_externo)}`;
  await round.services.db.transaction(async (db) => {
    await db.run(sql`
      update tasks set outside = outside || ${json({ ...ties, ...chosen })}
        || case when ${isAsRead} then ${json(told)} else '{}' end
      where id = ${task.id}`);
    const readAt = task.updated_at;
    const failure = remote.refused ?? null;
    await pair(db, round, { taskId: task.id, place, remote, seen, readAt, failure });
  });
  if (remote.refused) round.stats.errors.push(`${task.title}: ${remote.refused}`);
  round.touched.add(task.id);
  return { ...task, outside, seen };
}

/** Its counterpart is gone. Should it come back, both are one again, unless somebody chose a new place before. */
export async function goOnAlone({ services, tool }: Round, task: Pair): Promise<void> {
  const target = targetField({ tool });
  await services.db.transaction(async (db) => {
    await db.run(sql`
      update tool_tasks set is_gone = true, place_id = null, failure = null
      where task_id = ${task.id} and external_id = ${task.external_id}`);
    await untieLost(db);
    await db.run(sql`
      update tasks set outside = outside || ${json({ [target]: 'none' })}
      where id = ${task.id} and outside ->> ${target} is not null`);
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
    if (!isAboutOne(round, error)) throw error;
    if (error.trouble === 'no_esta' && task.external_id) {
      await goOnAlone(round, task);
      return undefined;
    }
    stats.errors.push(`${task.title}: ${error.message}`);
    if (error.trouble === 'ocupada') return undefined;
    await services.db.run(
      sql`update tool_tasks set failure = ${error.message}
        where task_id = ${task.id} and tool = ${tool.name}
          and external_id is not distinct from ${task.external_id}`,
    );
    return undefined;
  }
}
