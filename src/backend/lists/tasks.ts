import { useSyncExternalStore } from 'react';
import { readJson, writeJson } from '../../platform/storage';
import { isoDay } from '../../records/days';
import type { KnowledgeEntity } from '../../records/entity';
import { isRecord } from '../../records/isRecord';
import type { CrearEn } from '../../records/outsideTools';
import type { ScreenTask } from '../../records/task';
import { traerTareasDelTablero } from '../calls/boards';
import { boardIdOf, processTasks } from '../calls/tasks';
import type { List } from './rows';

/**
 * The open tasks of a workspace, or of a board that somebody shares with the user: its key is
 * "board:" and the board's id, and the same key takes every change to the server.
 */
export const TASKS: List<ScreenTask> = {
  name: 'tasks',
  async read(key, token) {
    const boardId = boardIdOf(key);
    if (boardId) return readBoard(boardId, token);
    const { data } = await processTasks(key, 'PULL', token);
    if (!data?.tasks?.flat) throw new Error('No tasks in the answer');
    return data.tasks.flat;
  },
  event: 'tasks:updated',
  memory: {
    load(key) {
      const stored = readJson(cacheKey(key));
      if (!isRecord(stored) || !Array.isArray(stored.flat)) return null;
      return { rows: stored.flat, at: Number(stored.at) || 0 };
    },
    // What others share stays on this device only while it is open.
    save(key, flat) {
      if (!boardIdOf(key)) writeJson(cacheKey(key), { flat, at: Date.now() });
    },
  },
};

const cacheKey = (key: string) => `tasks_v3_cache_${key}`;

// What comes with the tasks of a shared board

export type LecturaDeTablero = {
  /** Where its new tasks are also created. */
  crearEn: CrearEn | null;
  /** The part of its owner's atlas that its tasks are about. */
  entidades: KnowledgeEntity[];
};

const readings = new Map<string, LecturaDeTablero>();
const listeners = new Set<() => void>();

async function readBoard(boardId: string, token: string | null): Promise<ScreenTask[]> {
  const { board, tasks, entidades } = await traerTareasDelTablero(boardId, isoDay(), token);
  readings.set(boardId, { crearEn: board.crearEn, entidades });
  for (const listener of listeners) listener();
  // The recaps and notes that they came out of can't be opened from here.
  return tasks.flat.map((task) => ({ ...task, source_meeting_id: null, source_date: null }));
}

/** Null until the tasks of the board have been read. */
export const lecturaDeTablero = (boardId: string | null): LecturaDeTablero | null =>
  (boardId && readings.get(boardId)) || null;

export const useLecturaDeTablero = (boardId: string | null): LecturaDeTablero | null =>
  useSyncExternalStore(subscribe, () => lecturaDeTablero(boardId));

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
