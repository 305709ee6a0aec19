import type { Tablero } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
import type { CrearEn } from '../../records/outsideTools';
import type { ResumenDeExternas, TableroPromovido } from '../../records/sharing';
import type { Herramienta, Task, TasksByUrgency } from '../../records/task';
import type { Fields } from '../contract';
import { callForData, changeForData, type Token } from './request';
import type { NewTask } from './tasks';

/** Boards of which the server has a copy, because their owner shares them. */

const read = (fields: Fields<'manage-boards'>, token: Token) =>
  callForData('manage-boards', fields, token);

const change = (fields: Fields<'manage-boards'>, token: Token) =>
  changeForData('manage-boards', fields, token);

/** The user's own of a workspace. */
export const listarTablerosPromovidos = (workspaceId: string, token?: Token) =>
  read({ action: 'own', workspace_id: workspaceId }, token) as Promise<TableroPromovido[]>;

/** Makes the server's copy of an own board, or brings it up to date. Nobody gets to see it by that. */
export const prepararTableroCompartido = async (
  workspaceId: string,
  tablero: Tablero,
  token?: Token,
  confirmarTodo = false,
) => {
  const fields = { workspace_id: workspaceId, tablero, confirmar_todo: confirmarTodo };
  const saved = await change({ action: 'save', ...fields }, token);
  return (saved as { board_id: string }).board_id;
};

/**
 * What its guests see from now on. Refused, as "sin_alcance" or "con_externas", where that is more than
 * the owner agreed to; then they go on seeing what they saw.
 */
export const guardarDefinicionDeTablero = (
  boardId: string,
  tablero: Tablero,
  token?: Token,
  herramientas: readonly Herramienta[] | null = null,
  confirmarTodo = false,
) => {
  const accepted = { herramientas, confirmar_todo: confirmarTodo };
  return change({ action: 'save', board_id: boardId, tablero, ...accepted }, token);
};

export const eliminarTableroCompartido = (boardId: string, token?: Token) =>
  change({ action: 'delete', board_id: boardId }, token);

export const resumenDeExternasDelTablero = (boardId: string, token?: Token) =>
  read({ action: 'summary', board_id: boardId }, token) as Promise<ResumenDeExternas>;

export const confirmarExternasDelTablero = (
  boardId: string,
  decision: { herramientas_confirmadas: readonly Herramienta[] } | { sin_externas: boolean },
  token?: Token,
) =>
  change({ action: 'decide', board_id: boardId, ...decision }, token) as Promise<ResumenDeExternas>;

export const traerTareasDelTablero = (boardId: string, localDate: string, token?: Token) =>
  read({ action: 'tasks', board_id: boardId, local_date: localDate }, token) as Promise<{
    board: { crearEn: CrearEn | null };
    tasks: TasksByUrgency;
    entidades: KnowledgeEntity[];
  }>;

/** The task is about whatever it takes to be on the board. */
export function crearTareaEnTablero(
  boardId: string,
  fields: Pick<NewTask, 'title' | 'description' | 'due_date' | 'status' | 'backlog'>,
  token?: Token,
): Promise<Task> {
  return change({ action: 'create_task', board_id: boardId, ...fields }, token) as Promise<Task>;
}

/**
 * Also in the tool of the board's owner, with the user's account there; null where there is no tool. Asked once:
 * the tool would create it twice.
 */
export const crearEnHerramienta = (boardId: string, taskId: Task['id'], token?: Token) =>
  callForData('create-in-tool', { board_id: boardId, task_id: taskId }, token);
