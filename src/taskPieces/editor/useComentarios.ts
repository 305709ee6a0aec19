import { useMemo, useState } from 'react';
import {
  manageTaskCommentsBorrar,
  manageTaskCommentsCrear,
  manageTaskCommentsListar,
} from '../../backend/calls/taskComments';
import { type List, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { TaskComment } from '../../records/task';
import { cambioOptimista } from '../../ui/kit';

const isOnItsWay = (id: number | string) => String(id).startsWith('tmp-');

/** The comments of a task, and beside them whether the person may write some, too. */
const comentariosDe = (boardId: string | null): List<TaskComment, boolean> => ({
  name: `comentarios ${boardId ?? ''}`,
  async read(taskId, token) {
    const { items, puedeEscribir } = await manageTaskCommentsListar(taskId, boardId, token);
    return { rows: items, beside: puedeEscribir };
  },
  isUntold: true,
});

/** What people say about a task. Comments show at once, and are taken back where they can't be saved. */
export function useComentarios(taskId: number | string, boardId: string | null) {
  const { getToken } = useAuth();
  const [isSending, setSending] = useState(false);
  const list = useMemo(() => comentariosDe(boardId), [boardId]);
  const isNew = isOnItsWay(taskId);
  const read = useRows(list, isNew ? null : String(taskId));

  /** False where it could not be saved. */
  async function comentar(cuerpo: string): Promise<boolean> {
    const id = `tmp-${Date.now()}`;
    const sent = { id, cuerpo, mio: true, de: '', created_at: new Date().toISOString() };
    setSending(true);
    const { ok } = await cambioOptimista({
      guardar: () =>
        read.change({
          apply: (items) => [...items, sent],
          save: () => manageTaskCommentsCrear(taskId, cuerpo, boardId, getToken()),
          settle: (items, saved) =>
            items.map((item) => (item.id === id ? { ...item, ...saved } : item)),
        }),
      error: traducir('No se pudo guardar el comentario.'),
    });
    setSending(false);
    return ok;
  }

  const borrar = ({ id }: TaskComment) =>
    cambioOptimista({
      guardar: () =>
        read.change({
          apply: (items) => items.filter((item) => item.id !== id),
          save: () => manageTaskCommentsBorrar(id, getToken()),
        }),
      error: traducir('No se pudo borrar el comentario.'),
    });

  const withoutComments = read.isError ? 'error' : 'pending';
  return {
    comentarios: read.rows,
    // Until the server says otherwise.
    puedeEscribir: read.beside ?? !isNew,
    estado: isNew || !read.isPending ? 'success' : withoutComments,
    recargar: read.refetch,
    isSending,
    comentar,
    borrar,
  };
}

export const esBorrable = ({ id, mio }: TaskComment) => mio && !isOnItsWay(id);
