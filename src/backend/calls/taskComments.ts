import type { TaskComment } from '../../records/task';
import { callServerFunction, type ServerReply } from '../caller';
import type { Token } from './request';

type CommentReply = { items?: TaskComment[]; puedeEscribir?: boolean; comment?: TaskComment };

async function manageTaskComments(fields: object, token: Token): Promise<CommentReply> {
  const reply = await callServerFunction<ServerReply<CommentReply, CommentReply>>(
    'manage-task-comments',
    fields,
    token,
  );
  return reply.data ?? reply;
}

export async function manageTaskCommentsListar(
  taskId: number | string,
  boardId?: string | null,
  token?: Token,
) {
  const fields = { action: 'listar', task_id: taskId, board_id: boardId ?? null };
  const { items = [], puedeEscribir } = await manageTaskComments(fields, token);
  return { items, puedeEscribir: puedeEscribir !== false };
}

export async function manageTaskCommentsCrear(
  taskId: number | string,
  cuerpo: string,
  boardId?: string | null,
  token?: Token,
) {
  const fields = { action: 'crear', task_id: taskId, cuerpo, board_id: boardId ?? null };
  return (await manageTaskComments(fields, token)).comment ?? null;
}

export const manageTaskCommentsBorrar = (commentId: number | string, token?: Token) =>
  callServerFunction('manage-task-comments', { action: 'borrar', comment_id: commentId }, token);
