import { useMemo, useState } from 'react';
import type { RowId } from '../../backend/events';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import type { DocumentFile } from '../../records/document';
import type { PedidoDeAtlas, Seccion, SubDeStatus, VistaDeAtlas } from '../types';
import { crearEntregas } from './entregas';
import {
  consumir,
  conVista,
  enOtroWorkspace,
  ir,
  irASeccion,
  type Lugar,
  lugarInicial,
  type Objetivos,
  pedirVista,
  reportar,
} from './place';
import { seccionDe } from './state';

/** Where the screen is, and the ways to go somewhere else. They never change. */
export function useLugar(workspaceId: string | null) {
  const [lugar, cambiar] = useState(() => lugarInicial(window.location.search));
  const [de, setDe] = useState(workspaceId);
  if (de !== workspaceId) {
    setDe(workspaceId);
    if (de !== null) cambiar(enOtroWorkspace);
  }

  const caminos = useMemo(() => caminosPor(cambiar), []);
  useWindowEvents({
    'qv:nav-item': ({ tipo, valor }) => cambiar((lugar) => reportar(lugar, tipo, valor)),
    'qv:nav-cerrar-item': ({ tipo }) => cambiar((lugar) => reportar(lugar, tipo, null)),
    'qv:ir-a-seccion': ({ seccion, sub }) => {
      const wanted = seccionDe(seccion);
      if (wanted) cambiar((lugar) => irASeccion(lugar, wanted, sub));
    },
    'qv:select-meeting': (detail) =>
      caminos.repetir('transcriber', () => sendWindowEvent('qv:select-meeting', detail)),

    // References in texts, before anybody has looked at the documents.
    'qv:open-document': ({ documentId }) =>
      caminos.siFalta('docs', () => caminos.abrir.documento(documentId)),
    'qv:open-recap': ({ recapId }) => caminos.siFalta('docs', () => caminos.abrir.recap(recapId)),
    'qv:open-canvas': ({ canvasId }) =>
      caminos.siFalta('docs', () => caminos.abrir.canvas(canvasId)),
    'qv:open-file': ({ fileId, url = '', name = 'Archivo', mime }) => {
      const file = { file_name: name, file_url: url, mime_type: mime, document_id: null };
      if (!fileId || !workspaceId) return;
      caminos.siFalta('docs', () =>
        caminos.abrir.archivo({ ...file, id: fileId, workspace_id: workspaceId }),
      );
    },
  });
  return { lugar, ...caminos };
}

export type Caminos = ReturnType<typeof caminosPor>;

function caminosPor(cambiar: (change: (lugar: Lugar) => Lugar) => void) {
  const mostrar = (seccion: Seccion, objetivos?: Objetivos) =>
    cambiar((lugar) => ir(lugar, seccion, objetivos));
  const enStatus = (pulseSubtab: SubDeStatus, objetivos?: Objetivos) =>
    cambiar((lugar) => ({ ...ir(lugar, 'status', objetivos), pulseSubtab }));
  const { entregar, repetir, siFalta, llega } = crearEntregas();
  const tomado =
    (...claves: (keyof Objetivos)[]) =>
    () =>
      cambiar((lugar) => consumir(lugar, ...claves));

  return {
    abrir: {
      seccion(seccion: Seccion) {
        mostrar(seccion);
        sendWindowEvent('qv:section-chosen', { seccion });
      },
      recap: (recap: RowId, recapTab: string | null = null) =>
        mostrar('transcriber', { recap, recapTab }),
      documento: (doc: RowId) => mostrar('docs', { doc }),
      archivo: (archivo: DocumentFile) => mostrar('docs', { archivo }),
      artefacto: (artefacto: RowId) => mostrar('docs', { artefacto }),
      canvas: (canvas: RowId) => mostrar('canvas', { canvas }),
      clip: (clip: RowId) => mostrar('clips', { clip }),
      dia: (dia: string) => mostrar('dailynotes', { dia }),
      hora: (ts: number) => mostrar('calendar', { calendario: { ts, nonce: Date.now() } }),
      tarea(id: RowId | null, editar = false) {
        mostrar('tasks');
        if (id === null) return;
        const detail = { id, taskId: id, editar };
        entregar('tasks', () => sendWindowEvent('qv:highlight-task', detail));
      },
      nuevaTarea() {
        mostrar('tasks');
        entregar('tasks', () => sendWindowEvent('qv:nueva-tarea'));
      },
      workstream(id: string) {
        mostrar('workstreams');
        repetir('workstreams', () => sendWindowEvent('qv:abrir-workstream', { id }));
      },
      atlas: () => enStatus('atlas'),
      vos() {
        enStatus('atlas');
        cambiar((lugar) => pedirVista(lugar, { que: 'yo', n: Date.now() }));
      },
      digests: () => enStatus('momentum'),
      entidad: (entidad: string) => enStatus('atlas', { entidad }),
      digest: (id: RowId, ws: string | null = null) =>
        enStatus('momentum', { digest: { id: String(id), ws } }),
    },
    llega,
    repetir,
    siFalta,
    /** What the sections call once they have taken what they were asked to open. */
    tomados: {
      recap: tomado('recap', 'recapTab'),
      documento: tomado('doc'),
      archivo: tomado('archivo'),
      artefacto: tomado('artefacto'),
      canvas: tomado('canvas'),
      clip: tomado('clip'),
      dia: tomado('dia'),
      entidad: tomado('entidad'),
      digest: tomado('digest'),
      atlasPedido: () => cambiar((lugar) => ({ ...lugar, atlasPedido: null })),
    },
    setPulseSubtab: (pulseSubtab: SubDeStatus) => cambiar((lugar) => ({ ...lugar, pulseSubtab })),
    setAtlasPedido: (atlasPedido: PedidoDeAtlas) =>
      cambiar((lugar) => pedirVista(lugar, atlasPedido)),
    setVista: (vista: VistaDeAtlas) => cambiar((lugar) => conVista(lugar, vista)),
  };
}
