import { useEffect, useEffectEvent, useState } from 'react';
import {
  recapDocumentosListar,
  recapDocumentosQuitar,
  recapDocumentosQuitarFragmento,
} from '../../../backend/calls/recaps';
import { useAuth } from '../../../backend/session';
import type { WrittenDuringMeeting } from '../../../records/meeting';
import { useOpenRecap } from '../context';

type Escrito = Pick<WrittenDuringMeeting, 'documentos' | 'fragmentos'>;

const NADA: Escrito = { documentos: [], fragmentos: [] };

/** What belongs to a meeting is looked for after its summary, and takes a while. */
const AGAIN_AFTER_MS = 45_000;

/** Documents and lines of the diary that were written while the meeting was being recorded. */
export function useEscritoDuranteLaReunion(pestanaAbierta: boolean) {
  const { recap, workspaceId } = useOpenRecap();
  const { getToken } = useAuth();
  const { id, summary = '' } = recap;
  const [escrito, setEscrito] = useState(NADA);

  const leer = useEffectEvent((isCurrent: () => boolean) => {
    recapDocumentosListar(workspaceId, { meetingId: id }, getToken())
      .then(({ documentos = [], fragmentos = [] }) => {
        if (isCurrent()) setEscrito({ documentos, fragmentos });
      })
      .catch((error) =>
        console.error('[useEscritoDuranteLaReunion] documentos de la reunión', error),
      );
  });
  useEffect(() => {
    let isCurrent = true;
    leer(() => isCurrent);
    const timer = summary ? setTimeout(() => leer(() => isCurrent), AGAIN_AFTER_MS) : undefined;
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [summary]);
  useEffect(() => {
    let isCurrent = true;
    if (pestanaAbierta) leer(() => isCurrent);
    return () => {
      isCurrent = false;
    };
  }, [pestanaAbierta]);

  const sin = <Uno extends { id: number }>(todos: Uno[], quitado: number) =>
    todos.filter((uno) => uno.id !== quitado);
  const avisar = (que: string) => (error: unknown) =>
    console.error(`[useEscritoDuranteLaReunion] quitar ${que}`, error);
  return {
    docsDeLaReunion: escrito.documentos,
    diarioDeLaReunion: escrito.fragmentos,
    quitarDocDeLaReunion(docId: number) {
      setEscrito((antes) => ({ ...antes, documentos: sin(antes.documentos, docId) }));
      recapDocumentosQuitar(workspaceId, id, docId, getToken()).catch(avisar('documento'));
    },
    quitarFragmentoDeLaReunion(fragmentoId: number) {
      setEscrito((antes) => ({ ...antes, fragmentos: sin(antes.fragmentos, fragmentoId) }));
      recapDocumentosQuitarFragmento(workspaceId, id, fragmentoId, getToken()).catch(
        avisar('fragmento del diario'),
      );
    },
  };
}

export type EscritoDuranteLaReunionProps = ReturnType<typeof useEscritoDuranteLaReunion>;
