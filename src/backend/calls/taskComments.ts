import type { TaskComment } from '../../records/task';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, changeForData, type Token } from './request';

const NAME = 'manage-task-comments';

export const manageTaskCommentsListar = (
  taskId: number | string,
  boardId?: string | null,
  token?: Token,
) => {
  const fields = { action: 'listar' as const, task_id: taskId, board_id: boardId ?? null };
  return callForData(NAME, fields, token) as Promise<{
    items: TaskComment[];
    puedeEscribir: boolean;
  }>;
};

export async function manageTaskCommentsCrear(
  taskId: number | string,
  cuerpo: string,
  boardId?: string | null,
  token?: Token,
) {
  const fields = { action: 'crear' as const, task_id: taskId, cuerpo, board_id: boardId ?? null };
  return ((await changeForData(NAME, fields, token)) as { comment: TaskComment }).comment;
}

export const manageTaskCommentsBorrar = (commentId: number | string, token?: Token) =>
  callUntilAnswered(NAME, { action: 'borrar', comment_id: commentId }, token);
