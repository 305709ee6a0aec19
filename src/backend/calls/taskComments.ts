import type { TaskComment } from '../../records/task';
import { callServerFunction, type ServerReply } from '../caller';
import { callUntilAnswered } from '../untilAnswered';
import type { Token } from './request';

type CommentReply = { items?: TaskComment[]; puedeEscribir?: boolean; comment?: TaskComment };

const NAME = 'manage-task-comments';

const fieldsOf = (reply: ServerReply<CommentReply, CommentReply>): CommentReply =>
  reply.data ?? reply;

export async function manageTaskCommentsListar(
  taskId: number | string,
  boardId?: string | null,
  token?: Token,
) {
  const fields = { action: 'listar', task_id: taskId, board_id: boardId ?? null };
  const { items = [], puedeEscribir } = fieldsOf(await callServerFunction(NAME, fields, token));
  return { items, puedeEscribir: puedeEscribir !== false };
}

export async function manageTaskCommentsCrear(
  taskId: number | string,
  cuerpo: string,
  boardId?: string | null,
  token?: Token,
) {
  const fields = { action: 'crear', task_id: taskId, cuerpo, board_id: boardId ?? null };
  return fieldsOf(await callUntilAnswered(NAME, fields, token)).comment ?? null;
}

export const manageTaskCommentsBorrar = (commentId: number | string, token?: Token) =>
  callUntilAnswered(NAME, { action: 'borrar', comment_id: commentId }, token);
