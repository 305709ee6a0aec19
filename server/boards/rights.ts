import type { CondicionDeTablero } from '../../src/records/board';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { can, isUuid, type Right, roleIn } from '../rights';
import { isInBoard } from './conditions';

interface Board {
  workspace_id: string;
  definition: { condiciones?: CondicionDeTablero };
}

/** The right to see or change a board's tasks: as a member of its workspace, or because it was shared. */
export function canOpenBoard(act: 'read' | 'write', boardId: string): Right {
  return async ({ db, userId }) => {
    const { workspace_id: workspaceId } = await boardOf(db, boardId);
    if (await roleIn(db, userId, workspaceId)) return can(act, workspaceId)({ db, userId });
    const share = await db.maybe<{ permission: 'view' | 'edit' }>(sql`
      select permission from board_collaborators
      where board_id = ${boardId} and user_id = ${userId}`);
    if (!share) return refuse(403, 'Ese tablero no está compartido con vos.');
    if (act === 'write' && share.permission === 'view')
      return refuse(403, 'Te compartieron el tablero sólo para ver.');
    return workspaceId;
  };
}

/** The right to one task through a board that shows it. */
export function canOpenThroughBoard(act: 'read' | 'write', boardId: string, taskId: number): Right {
  return async (asked) => {
    const workspaceId = await canOpenBoard(act, boardId)(asked);
    const { definition } = await boardOf(asked.db, boardId);
    const task = await asked.db.maybe(sql`
      select id from tasks
      where id = ${taskId} and workspace_id = ${workspaceId} and deleted_at is null
        and ${isInBoard(definition)}`);
    return task ? workspaceId : refuse(404, 'La tarea no está en ese tablero.');
  };
}

async function boardOf(db: Database, id: string): Promise<Board> {
  const board = isUuid(id)
    ? await db.maybe<Board>(sql`select workspace_id, definition from boards where id = ${id}`)
    : null;
  return board ?? refuse(404, 'El tablero no existe o ya no está.');
}
