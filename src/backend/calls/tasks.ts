import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import type { RelatedEntities, Task, TaskStatus } from '../../records/task';
import type { CambioDeVinculos } from '../../records/taskRelations';
import { broadcastBoardChange } from '../boardChannel';
import { callServerFunction, ServerFunctionError } from '../caller';
import type { Fields } from '../contract';
import { changeInTurn } from '../turns';
import { callUntilAnswered } from '../untilAnswered';
import { sendWindowEvent } from '../windowEvents';
import { callForData, changeForData, retryingFetch, sessionFetch, type Token } from './request';

/** The workspace of a task, or "board:" and the id of the shared board that it is seen through. */
type WorkspaceKey = string;
type TaskId = number | string;

const BOARD = 'board:';

/** The shared board that a key stands for; null where it is a workspace. */
export const boardIdOf = (key: string): string | null =>
  (key.startsWith(BOARD) && key.slice(BOARD.length)) || null;

export const isBoardWorkspaceKey = (key: WorkspaceKey | null | undefined): boolean =>
  boardIdOf(key ?? '') !== null;

// Changing a task

/** What ClickUp or Jira answer where they don't let a task be changed. */
const REFUSED_OUTSIDE = new Set([
  'conectar_herramienta',
  'sin_permiso_en_herramienta',
  'conexion_caida',
  'herramienta_ocupada',
  'rechazado_por_herramienta',
]);

/** Every change of a task's own fields goes this way. `fields` hold its `task_id`. */
export async function updateTask(
  key: WorkspaceKey,
  changes: Fields<'update-task'>,
  token?: Token,
): Promise<{ data: Task }> {
  // A closed task is filed under the day that it is here.
  const isClosing = changes.status === 'completed' || changes.status === 'cancelled';
  const fields = isClosing ? { ...changes, local_date: isoDay() } : changes;
  const boardId = boardIdOf(key);
  try {
    return await inTurnOf(fields.task_id, () =>
      boardId
        ? updateBoardTask(boardId, fields, token)
        : callUntilAnswered('update-task', fields, token),
    );
  } catch (error) {
    if (error instanceof ServerFunctionError && error.code && REFUSED_OUTSIDE.has(error.code)) {
      sendWindowEvent('qv:tarea-externa-rechazada', { code: error.code, mensaje: error.message });
    }
    throw error;
  }
}

const inTurnOf = <Reply>(taskId: unknown, send: () => Promise<Reply>) =>
  changeInTurn(`task ${taskId}`, send);

async function updateBoardTask(
  boardId: string,
  fields: Fields<'update-task'>,
  token: Token,
): Promise<{ data: Task }> {
  const { data } = await callUntilAnswered(
    'update-board-task',
    { board_id: boardId, ...fields },
    token,
  );
  void broadcastBoardChange(boardId, token);
  return { data: data.task };
}

async function change(
  key: WorkspaceKey,
  taskId: TaskId,
  fields: Omit<Fields<'update-task'>, 'task_id'>,
  token: Token,
): Promise<Task> {
  const body = { task_id: taskId, ...fields };
  return (await updateTask(key, body, token)).data;
}

export const updateTaskDueDate = (
  key: WorkspaceKey,
  taskId: TaskId,
  date?: string | null,
  token?: Token,
) => change(key, taskId, { due_date: date || null }, token);

export const updateTaskAssignee = (
  key: WorkspaceKey,
  taskId: TaskId,
  entityId?: number | string | null,
  token?: Token,
) => change(key, taskId, { assignee_entity_id: entityId || null }, token);

/** The span on the timeline. It is due when the span ends. */
export function updateTaskDates(
  key: WorkspaceKey,
  taskId: TaskId,
  start?: string | null,
  end?: string | null,
  token?: Token,
) {
  const fields = { start_date: start || null, end_date: end || null, due_date: end || null };
  return change(key, taskId, fields, token);
}

export const updateTaskStatus = (
  key: WorkspaceKey,
  taskId: TaskId,
  status: TaskStatus,
  token?: Token,
) => change(key, taskId, { status }, token);

/** Takes the task before the workspace. */
export const updateTaskTitle = (taskId: TaskId, key: WorkspaceKey, title: string, token?: Token) =>
  change(key, taskId, { title }, token);

/** Null lets the urgency follow the date. */
export const updateTaskUrgent = (
  key: WorkspaceKey,
  taskId: TaskId,
  urgent: boolean | null,
  token?: Token,
) => change(key, taskId, { urgent }, token);

export const updateTaskBacklog = (
  key: WorkspaceKey,
  taskId: TaskId,
  backlog: boolean,
  token?: Token,
) => change(key, taskId, { backlog }, token);

/** The week planner leaves the task out until that day. */
export const updateTaskSnooze = (
  key: WorkspaceKey,
  taskId: TaskId,
  until: string | null,
  token?: Token,
) => change(key, taskId, { plan_snooze_until: until }, token);

export const updateTaskPlanning = (
  key: WorkspaceKey,
  taskId: TaskId,
  { owner, planBucket }: { owner?: Task['owner']; planBucket?: Task['plan_bucket'] },
  token?: Token,
) => change(key, taskId, { owner, plan_bucket: planBucket }, token);

/** Out of every view, but not gone. */
export const updateTaskDeleted = (
  key: WorkspaceKey,
  taskId: TaskId,
  deleted: boolean,
  token?: Token,
) => change(key, taskId, { deleted }, token);

/** Null where there is nothing to change. A description that says what it grew from leaves others' words alone. */
export async function updateTaskFields(
  key: WorkspaceKey,
  taskId: TaskId,
  fields: Omit<Fields<'update-task'>, 'task_id'>,
  token?: Token,
) {
  const isEmpty = Object.values(fields).every((value) => value === undefined);
  return isEmpty ? null : change(key, taskId, fields, token);
}

// What a task is about

type Project = { id: number | string; nombre?: string; name?: string };

/**
 * Only the lists that are given change. They are replaced whole, with what others linked meanwhile: what comes and
 * goes alone is a `cambio`.
 */
export const updateTaskRelations = (
  taskId: TaskId,
  key: WorkspaceKey,
  relatedEntities: RelatedEntities & { estado_externo_pedido?: { nombre: string } },
  token?: Token,
  cambio?: CambioDeVinculos,
) => changeRelations(taskId, key, { relatedEntities, ...cambio }, token);

export function updateTaskProjects(
  taskId: TaskId,
  key: WorkspaceKey,
  { sumar = [], sacar = [] }: { sumar?: Project[]; sacar?: Project[] },
  token?: Token,
) {
  const added = sumar.map(({ id, nombre, name }) => ({ id, name: nombre || name || '' }));
  const fields = {
    sumarProyectos: added.length > 0 ? added : undefined,
    sacarProyectos: sacar.length > 0 ? sacar.map(({ id }) => ({ id })) : undefined,
  };
  return changeRelations(taskId, key, fields, token);
}

export const addTaskProjects = (
  taskId: TaskId,
  key: WorkspaceKey,
  projects: Project[],
  token?: Token,
) => updateTaskProjects(taskId, key, { sumar: projects }, token);

/** Null where there is nothing to change. */
export async function changeTaskProjects(
  taskId: TaskId,
  key: WorkspaceKey,
  { sacar = [], sumar = [] }: { sacar?: Project[]; sumar?: Project[] },
  token?: Token,
) {
  if (sacar.length + sumar.length === 0) return null;
  return updateTaskProjects(taskId, key, { sacar, sumar }, token);
}

async function changeRelations(
  taskId: TaskId,
  key: WorkspaceKey,
  fields: Omit<Fields<'update-task-relations'>, 'task_id'>,
  token: Token,
) {
  if (isBoardWorkspaceKey(key)) {
    throw new Error(
      traducir('Las etiquetas de una tarea de un tablero compartido las cambia su dueño.'),
    );
  }
  const body = { task_id: taskId, workspace_id: key, ...fields };
  return inTurnOf(taskId, () => changeForData('update-task-relations', body, token));
}

// Making, reopening and deleting tasks

export type NewTask = {
  title: string;
  description?: string;
  owner?: Task['owner'];
  due_date?: string | null;
  urgency?: Task['urgency'];
  related_entities?: RelatedEntities;
  remind_time?: string | null;
  status?: 'pending' | 'wip' | undefined;
  backlog?: boolean | undefined;
  /** The recap that it was written down for. */
  source_meeting_id?: number;
};

export const createTask = (
  workspaceId: string,
  { title, description, owner, due_date, urgency, ...others }: NewTask,
  token?: Token,
) =>
  callUntilAnswered(
    'create-task',
    { workspace_id: workspaceId, title, description, owner, due_date, urgency, ...others },
    token,
  );

/** A closed task is open again. */
export const rollbackTaskRequest = (taskId: TaskId, workspaceId: string, token?: Token) =>
  inTurnOf(taskId, () =>
    callUntilAnswered('rollback-task', { task_id: taskId, workspace_id: workspaceId }, token),
  );

/** For good, whatever its status. */
export async function deleteCompletedTask(workspaceId: string, taskId: TaskId, token?: Token) {
  const fields = { task_id: taskId, workspace_id: workspaceId };
  return inTurnOf(taskId, () => changeForData('delete-completed-task', fields, token, 'DELETE'));
}

// Lists

export type TaskFilters = {
  status?: string;
  urgency?: string;
  sourceType?: string;
  limit?: number;
  offset?: number;
  sortBy?: string;
  sortOrder?: 'asc' | 'desc';
};

export function getTasks(workspaceId: string, filters: TaskFilters = {}, token?: Token) {
  const given = Object.fromEntries(Object.entries(filters).filter(([, value]) => value));
  const fields = { workspace_id: workspaceId, local_date: isoDay(), ...given };
  return retryingFetch('get-tasks', fields, token);
}

export const processTasks = (
  workspaceId: string,
  mode: 'LITE' | 'PULL' | 'DEEP' = 'LITE',
  token?: Token,
  /** These alone. */
  ids?: readonly TaskId[],
) =>
  callServerFunction(
    'process-tasks',
    { mode, workspace_id: workspaceId, local_date: isoDay(), agrupadas: false, ids },
    token,
  );

/** Of an entity: the open ones first, then the last closed. */
export async function getEntityTasks(
  workspaceId: string,
  entityId: TaskId,
  entityType: string,
  token?: Token,
  limit = 50,
  offset = 0,
): Promise<Task[]> {
  const about = { entity_id: entityId, entity_type: entityType };
  const fields = { workspace_id: workspaceId, ...about, limit, offset };
  return (await sessionFetch('get-entity-tasks', fields, token, 'GET')).data.tasks;
}

/** The last closed first. */
export async function getCompletedTasks(
  workspaceId: string,
  { limit = 100 } = {},
  token?: Token,
): Promise<Task[]> {
  const fields = { workspace_id: workspaceId, limit };
  return (await callForData('get-completed-tasks', fields, token, 'GET')).tasks;
}

/** Work that was done without having been a task. */
export interface DoneWork {
  title: string;
  description?: string;
  sourceType?: string;
  completedDate?: string;
}

/** `deleteExisting` replaces what was written down this way before. */
export const createCompletedTasks = (
  workspaceId: string,
  tasks: readonly DoneWork[] = [],
  deleteExisting = false,
  token?: Token,
) =>
  callUntilAnswered(
    'create-completed-tasks',
    { tasks: tasks.map(withDay), deleteExisting, workspace_id: workspaceId },
    token,
  );

const withDay = (work: DoneWork) => ({
  ...work,
  local_date: isoDay(work.completedDate ? new Date(work.completedDate) : undefined),
});

export type SimilarTask = Task & { similarity: number };

/** Those that each of the titles may repeat, in the order of the titles. */
export async function findSimilarTasks(
  workspaceId: string,
  titles: readonly string[],
  token?: Token,
  { threshold = 0.75, limit = 5 }: { threshold?: number; limit?: number } = {},
): Promise<SimilarTask[][]> {
  const fields = { workspace_id: workspaceId, title: titles, threshold, limit };
  const data = await callForData('find-similar-tasks', fields, token);
  return data.similar as SimilarTask[][];
}

/** The whole description of a task, also of one on a shared board. */
export async function getTaskDetail(
  key: WorkspaceKey,
  taskId: TaskId,
  task: object,
  token?: Token,
): Promise<string> {
  const fields = { workspace_id: key, task_id: taskId, task_data: task, board_id: boardIdOf(key) };
  return (await sessionFetch('get-task-detail', fields, token)).detail;
}
