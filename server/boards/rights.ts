import type { Permission } from '../../src/records/sharing';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { allows, can, canWith, type Right } from '../rights';
import { canSeeTask } from '../tasks/received';
import { boardOf, isShownOn } from './stored';

/**
 * The right to see or change a board's tasks: as a member of its workspace, or because it was shared;
 * the wider of the two counts.
 */
export function canOpenBoard(act: 'read' | 'write', boardId: string): Right {
  return async (asked) => {
    const { workspace_id: workspaceId } = await boardOf(asked.db, boardId);
    const member = can(act, workspaceId);
    if (await allows(member, asked)) return workspaceId;
    const permission = await permissionOn(asked.db, asked.userId, boardId);
    if (!permission) {
      const isMember = await allows(can('read', workspaceId), asked);
      return isMember ? member(asked) : refuse(403, 'Ese tablero no está compartido con vos.');
    }
    if (act === 'write' && permission === 'view')
      return refuse(403, 'Te compartieron el tablero sólo para ver.');
    return workspaceId;
  };
}

/** The widest of the ways in which a board was shared with a person. */
async function permissionOn(
  db: Database,
  userId: string,
  boardId: string,
): Promise<Permission | null> {
  const share = await db.maybe<{ permission: Permission }>(sql`
    select permission from item_access where board_id = ${boardId} and user_id = ${userId}
    order by permission = 'edit' desc limit 1`);
  return share?.permission ?? null;
}

/** The right to one task through a board that shows it. */
export function canOpenThroughBoard(act: 'read' | 'write', boardId: string, taskId: number): Right {
  return async (asked) => {
    const workspaceId = await canOpenBoard(act, boardId)(asked);
    const board = await boardOf(asked.db, boardId);
    const task = await asked.db.maybe(sql`
      select id from tasks where id = ${taskId} and deleted_at is null and ${isShownOn(board)}`);
    if (!task) return refuse(404, 'La tarea no está en ese tablero.');
    return workspaceId;
  };
}

/** The right to one task where somebody sees it: on a shared board, or in a workspace's list. */
export const canOpenTask = (
  act: 'read' | 'write',
  { task_id, board_id }: { task_id: number; board_id?: string | null | undefined },
): Right => {
  if (board_id) return canOpenThroughBoard(act, board_id, task_id);
  return act === 'read' ? canSeeTask(task_id) : canWith(act, 'tasks', task_id);
};

/** Whether a task is on any board that was shared with a person. */
export async function seesOnABoard(db: Database, userId: string, taskId: number): Promise<boolean> {
  const boards = await db.many<{ id: string }>(sql`
    select boards.id from item_access join boards on boards.id = board_id
    join tasks on tasks.id = ${taskId} and tasks.workspace_id = boards.workspace_id
    where user_id = ${userId}`);
  for (const { id } of boards) {
    if (await allows(canOpenThroughBoard('read', id, taskId), { db, userId })) return true;
  }
  return false;
}

/** What only the board's owner does, for as long as they may share anything of its workspace. */
export function canManageBoard(boardId: string): Right {
  return async (asked) => {
    const { owner_id, workspace_id } = await boardOf(asked.db, boardId);
    if (owner_id !== asked.userId) return refuse(403, 'Ese tablero es de otra persona.');
    return can('write', workspace_id)(asked);
  };
}
