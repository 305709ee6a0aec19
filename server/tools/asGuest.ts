/*
 * Takes changes and new tasks to the tool through a session of the acting user. A change is asked
 * of the tool first and stored here after that, so a refusal leaves the task as it was. A creation
 * goes the other way: the task exists already, and a tool error or refusal becomes part of the
 * answer instead of being thrown. Both read the task through `pairs` and end in `settle` with what
 * the tool answered.
 */
import type { EnHerramienta } from '../../src/records/outsideTools';
import type { Herramienta } from '../../src/records/task';
import type { Board } from '../boards/stored';
import { wayInto } from '../boards/tasks';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { Refusal, refuse } from '../refusal';
import type { Services } from '../services';
import { changeTask, type TaskFields } from '../tasks/changes';
import { ToolError, type Trouble } from './ask';
import { createThere } from './awaited';
import { openSession, TOOLS } from './grants';
import { type Pair, pairs } from './pairs';
import type { Place } from './place';
import { placesOf } from './places';
import { FIELDS, type Field } from './reconcile';
import { noStats } from './round';
import { fieldsFor, settle } from './send';

/**
 * Somebody who has a board of another workspace changes what lives in a tool with their own account
 * there, never with that of the board's owner.
 */

/** Where a new task of a board belongs in a tool: what the board is about, or where all new ones go. */
export async function placeForNew(
  db: Database,
  board: Board,
): Promise<(Place & { tool: Herramienta; is_down: boolean }) | null> {
  // A board that `wayInto` refuses counts as being about nothing, which leaves the default place
  // as a candidate. Other errors go on.
  const about = await wayInto(db, board).catch((error): number[] => {
    if (error instanceof Refusal) return [];
    throw error;
  });
  const places = await placesOf(
    db,
    sql`tool_sites.workspace_id = ${board.workspace_id} and sync_direction = 'both'
      and (entity_id = any(${about}) or default_since is not null)`,
  );
  // A place for what the board is about wins over the default. With `about` = [5], a place whose
  // `entity_id` is 5 is taken even if the default comes first; with [], the first one found is.
  return places.find(({ entity_id }) => about.includes(entity_id ?? 0)) ?? places[0] ?? null;
}

/**
 * `no_esta` shares its code with `sin_permiso`. `refuseAs` compares codes, so it treats both as a
 * lack of permission.
 */
const CODES: Record<Trouble, string> = {
  caida: 'conectar_herramienta',
  sin_permiso: 'sin_permiso_en_herramienta',
  no_esta: 'sin_permiso_en_herramienta',
  ocupada: 'herramienta_ocupada',
  rechazo: 'rechazado_por_herramienta',
};

async function sessionOfGuest(services: Services, userId: string, tool: Herramienta) {
  // A null `workspace_id` marks a person's own grant. One with a failure doesn't count, so its
  // owner is told to connect again.
  const grant = await services.db.maybe<{ id: number }>(sql`
    select id from tool_grants
    where user_id = ${userId} and tool = ${tool} and workspace_id is null and failure is null`);
  if (grant) return openSession(services, grant.id);
  return refuse(403, 'Para cambiar esta tarea conectá tu propia cuenta.', CODES.caida);
}

/** Changes a task in its tool, and here once that has taken it. */
export async function changeAsGuest(
  services: Services,
  { userId, workspaceId, taskId }: { userId: string; workspaceId: string; taskId: number },
  fields: TaskFields,
): Promise<void> {
  const { db } = services;
  const [place] = await placesOf(
    db,
    sql`tool_places.id = (
      select place_id from tool_tasks
      where task_id = ${taskId} and place_id is not null and not is_apart)`,
  );
  if (!place) return refuse(403, 'Esa tarea vive en otra herramienta: acá sólo se ve.');
  const tool = TOOLS[place.tool];
  const session = await sessionOfGuest(services, userId, place.tool);
  const [before] = await pairs(db, { tool }, sql`tasks.id = ${taskId}`);
  // Without an `external_id` there is nothing in the tool to change yet.
  if (!before?.external_id) return refuse(404, 'La tarea no existe o ya no está.');

  const wanted: Pair = { ...before, ...definedIn(fields) };
  // The status is called `estado` among the synchronised fields but arrives as `status`. The
  // others count by their presence, so a `due_date` of null is sent too, as a wish to clear it.
  const sent = FIELDS.filter((field) => (field === 'estado' ? fields.status : field in fields));
  const changes = fieldsFor(place, wanted, sent);
  // Where nothing is left to tell the tool, it isn't asked: `remote` stays null, and the change is
  // made here alone.
  const isTold = Object.values(changes).some((value) => value !== undefined);
  const remote = isTold
    ? await tool
        .change(session, place, before.external_id, changes)
        .catch((error) => refuseAs(db, error, { userId, taskId }))
    : null;
  // An answer can carry a refusal without an error being thrown. It has to stop here, before the
  // transaction stores anything.
  if (remote?.refused) return refuse(409, remote.refused, CODES.rechazo);
  await db.transaction((inside) => changeTask(inside, workspaceId, taskId, fields));
  // Read again, because `before` still holds the values from before the change.
  const [task] = await pairs(db, { tool }, sql`tasks.id = ${taskId}`);
  if (!task || !remote) return;
  const round = { services, tool, workspaceId, touched: new Set<number>(), stats: noStats() };
  await settle(round, place, { task, remote, fields: sent as Field[] });
}

/**
 * Drops undefined but keeps null: { title: undefined, due_date: null } becomes { due_date: null },
 * so the old title survives the merge into `wanted`.
 */
const definedIn = (fields: TaskFields): Partial<Pair> =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));

/**
 * Never returns: a tool's error becomes a 409 with its code, anything else is thrown on unchanged.
 */
async function refuseAs(
  db: Database,
  error: unknown,
  { userId, taskId }: { userId: string; taskId: number },
): Promise<never> {
  if (!(error instanceof ToolError)) throw error;
  const code = CODES[error.trouble];
  if (code === CODES.sin_permiso) {
    // The condition keeps a user from being added to `denied` twice.
    await db.run(sql`
      update tool_tasks set denied = array_append(denied, ${userId}::uuid)
      where task_id = ${taskId} and not ${userId}::uuid = any(denied)`);
  }
  return refuse(409, error.message, code);
}

/** Also creates a task of a board in its owner's tool. The task is there whatever comes of that. */
export async function createAsGuest(
  services: Services,
  { userId, taskId, board }: { userId: string; taskId: number; board: Board },
): Promise<EnHerramienta | null> {
  const { db } = services;
  const place = await placeForNew(db, board);
  if (!place) return null;
  const tool = TOOLS[place.tool];
  const [task] = await pairs(db, { tool }, sql`tasks.id = ${taskId}`);
  // A task that has its counterpart already isn't created a second time.
  if (!task || task.external_id) return null;
  try {
    // Inside the `try`, so that a missing account ends as an answer with `ok: false` and not as a
    // failed request.
    const session = await sessionOfGuest(services, userId, place.tool);
    // The status isn't part of the creation, though `settle` is given `FIELDS` whole.
    const { estado: _, ...fields } = fieldsFor(place, task, FIELDS);
    const workspaceId = board.workspace_id;
    const round = { services, tool, workspaceId, touched: new Set<number>(), stats: noStats() };
    const remote = await createThere(db, round, { task, place, session, fields });
    await settle(round, place, { task, remote, fields: FIELDS, isNew: true });
    return { herramienta: place.tool, ok: true };
  } catch (error) {
    if (!(error instanceof ToolError) && !(error instanceof Refusal)) throw error;
    // After `ocupada` the task may exist there all the same, and the row with its `asked` is what
    // `awaited` recognises it by. After other troubles the unfinished row goes.
    if (!(error instanceof ToolError && error.trouble === 'ocupada')) {
      await db.run(sql`delete from tool_tasks where task_id = ${taskId} and external_id is null`);
    }
    return { herramienta: place.tool, ok: false, error: error.message };
  }
}
