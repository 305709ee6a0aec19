import type { QueryClient } from '@tanstack/react-query';
import { isoDay } from '../../records/days';
import type { KnowledgeEntity } from '../../records/entity';
import type { CrearEn } from '../../records/outsideTools';
import type { ScreenTask } from '../../records/task';
import { traerTareasDelTablero } from '../calls/boards';
import { boardIdOf, isBoardWorkspaceKey, processTasks } from '../calls/tasks';
import { rememberedRows } from './memory';
import { comparedTexts, type List, type Reading, rowsKey } from './rows';
import { useRows } from './useRows';

const remembered = rememberedRows<ScreenTask>((key) => `tasks_v3_cache_${key}`);

/**
 * The open tasks of a workspace, or of a board that somebody shares with the user: its key is
 * "board:" and the board's id, and the same key takes every change to the server.
 */
export const TASKS: List<ScreenTask, LecturaDeTablero> = {
  name: 'tasks',
  async read(key, token) {
    const boardId = boardIdOf(key);
    if (boardId) return readBoard(boardId, token);
    const { data } = await processTasks(key, 'PULL', token);
    if (!data?.tasks?.flat) throw new Error('No tasks in the answer');
    return data.tasks.flat;
  },
  async readSome(key, token, ids) {
    // A board is read whole: it also tells what stands beside its tasks.
    const boardId = boardIdOf(key);
    if (boardId) return (await readBoard(boardId, token)).rows;
    return (await processTasks(key, 'PULL', token, ids)).data.tasks.flat;
  },
  inOrder: (one, other) =>
    comparedTexts(one.due_date ?? 'none', other.due_date ?? 'none') ||
    Number(one.id) - Number(other.id),
  event: 'tasks:updated',
  memory: {
    load: remembered.load,
    // What others share stays on this device only while it is open.
    save(key, rows) {
      if (!isBoardWorkspaceKey(key)) remembered.save(key, rows);
    },
  },
};

// What comes with the tasks of a shared board

export type LecturaDeTablero = {
  /** Where its new tasks are also created. */
  crearEn: CrearEn | null;
  /** The part of its owner's atlas that its tasks are about. */
  entidades: KnowledgeEntity[];
};

async function readBoard(
  boardId: string,
  token: string | null,
): Promise<Reading<ScreenTask, LecturaDeTablero>> {
  const { board, tasks, entidades } = await traerTareasDelTablero(boardId, isoDay(), token);
  return {
    // The recaps and notes that they came out of can't be opened from here.
    rows: tasks.flat.map((task) => ({ ...task, source_meeting_id: null, source_date: null })),
    beside: { crearEn: board.crearEn, entidades },
  };
}

const claveDe = (boardId: string) => `board:${boardId}`;

/** Undefined until the tasks of the board have been read. */
export const lecturaDeTablero = (client: QueryClient, boardId: string) =>
  client.getQueryData<Reading<ScreenTask, LecturaDeTablero>>(rowsKey(TASKS, claveDe(boardId)))
    ?.beside;

export const useLecturaDeTablero = (boardId: string): LecturaDeTablero | undefined =>
  useRows(TASKS, claveDe(boardId)).beside;
