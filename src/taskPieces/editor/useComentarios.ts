import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  manageTaskCommentsBorrar,
  manageTaskCommentsCrear,
  manageTaskCommentsListar,
} from '../../backend/calls/taskComments';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { TaskComment } from '../../records/task';
import { cambioOptimista } from '../../ui/kit';

type Hilo = Awaited<ReturnType<typeof manageTaskCommentsListar>>;

const SIN_LEER: Hilo = { items: [], puedeEscribir: true };

const isOnItsWay = (id: number | string) => String(id).startsWith('tmp-');

/** What people say about a task. Comments show at once, and are taken back where they can't be saved. */
export function useComentarios(taskId: number | string, boardId: string | null) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const [isSending, setSending] = useState(false);
  const queryKey = ['comentarios', String(taskId), boardId];
  const { data, status, refetch } = useQuery({
    queryKey,
    queryFn: () => manageTaskCommentsListar(taskId, boardId, getToken()),
    enabled: !isOnItsWay(taskId),
    staleTime: 0,
  });
  const change = (next: (items: TaskComment[]) => TaskComment[]) =>
    client.setQueryData<Hilo>(queryKey, (hilo = SIN_LEER) => ({
      ...hilo,
      items: next(hilo.items),
    }));
  const without = (id: TaskComment['id']) =>
    change((items) => items.filter((item) => item.id !== id));

  /** False where it could not be saved. */
  async function comentar(cuerpo: string): Promise<boolean> {
    const id = `tmp-${Date.now()}`;
    const sent = { id, cuerpo, mio: true, de: '', created_at: new Date().toISOString() };
    setSending(true);
    const outcome = await cambioOptimista({
      aplicar: () => change((items) => [...items, sent]),
      guardar: () => manageTaskCommentsCrear(taskId, cuerpo, boardId, getToken()),
      deshacer: () => without(id),
      error: traducir('No se pudo guardar el comentario.'),
    });
    setSending(false);
    // Written before the others were read, it stands alone.
    if (!data) void refetch();
    if (!outcome.ok) return false;
    change((items) =>
      items.map((item) => (item.id === id ? { ...item, ...outcome.resultado } : item)),
    );
    return true;
  }

  const borrar = (comment: TaskComment) =>
    cambioOptimista({
      aplicar: () => without(comment.id),
      guardar: () => manageTaskCommentsBorrar(comment.id, getToken()),
      deshacer: () =>
        change((items) =>
          [...items, comment].sort((a, b) => a.created_at.localeCompare(b.created_at)),
        ),
      error: traducir('No se pudo borrar el comentario.'),
    });

  return {
    comentarios: data?.items ?? [],
    // Until the server says otherwise.
    puedeEscribir: data?.puedeEscribir ?? !isOnItsWay(taskId),
    estado: isOnItsWay(taskId) ? 'success' : status,
    recargar: refetch,
    ...{ isSending, comentar, borrar },
  };
}

/** What somebody was writing about a task is still there when it is opened again. */
export function useBorrador(taskId: number | string) {
  const client = useQueryClient();
  const queryKey = ['comentario a medias', String(taskId)];
  const typed = () => client.getQueryData<string>(queryKey) ?? '';
  const [text, setText] = useState(typed);
  const change = (next: (typed: string) => string) => {
    const now = next(typed());
    client.setQueryData(queryKey, now);
    setText(now);
  };
  return [text, change] as const;
}

export const esBorrable = ({ id, mio }: TaskComment) => mio && !isOnItsWay(id);
