import { useRef } from 'react';
import type { RowId } from '../../backend/events';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import type { Caminos } from '../navigation/useLugar';
import type { ControlDeDialogos } from './useDialogos';

interface Opciones {
  abrir: Caminos['abrir'];
  dialogos: ControlDeDialogos;
  workspaceId: string | null;
}

/** What anybody in the page can ask the screen to open. */
export function useAperturas({ abrir, dialogos, workspaceId }: Opciones): void {
  const leida = useRef<RowId>(undefined);
  useWindowEvents({
    // The document that was last read from pictures.
    'qv:handwritten-result': ({ mode, doc }) => {
      if (mode === 'document') leida.current = doc?.id;
    },
    'qv:open-handwritten': () => leida.current && abrir.documento(leida.current),

    'qv:chat-open-recap': conId(abrir.recap),
    'qv:goto-recap': conId(abrir.recap),
    'qv:chat-open-document': conId(abrir.documento),
    'qv:open-clip': conId(abrir.clip),
    'qv:open-artifact': conId(abrir.artefacto),
    'qv:chat-open-task': ({ id }) => abrir.tarea(id ?? null),
    'qv:goto-task': ({ id, editar }) => conId((task) => abrir.tarea(task, editar))({ id }),
    'qv:open-daily': ({ date }) => date && abrir.dia(date),
    'qv:goto-calendar': ({ ts }) => ts && abrir.hora(ts),
    'qv:abrir-en-atlas': ({ nombre }) => nombre && abrir.entidad(nombre),
    'qv:abrir-workstream': ({ id }) => abrir.workstream(id),
    'qv:open-digest': ({ id, ws = null }) => {
      if (!id) return;
      if (!ws || ws === workspaceId) return abrir.digest(id, ws);
      const detail = { id, ws };
      sendWindowEvent('qv:abrir-en-workspace', { ws, evento: 'qv:open-digest', detail });
    },

    'qv:open-workspace-settings': (wanted) =>
      dialogos.mostrar('ajustes', { tab: wanted?.tab ?? 'general', view: wanted?.view ?? null }),
    'qv:open-user-settings': (wanted) =>
      dialogos.mostrar('cuenta', { tab: wanted?.tab ?? 'profile' }),
    'qv:abrir-mi-voz': () => dialogos.mostrar('miVoz', true),
  });
}

const conId =
  (abrir: (id: RowId) => void) =>
  ({ id }: { id?: RowId | null }) => {
    if (id !== null && id !== undefined) abrir(id);
  };
