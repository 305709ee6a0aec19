import { useEffect, useEffectEvent, useState } from 'react';
import { isSameId } from '../../backend/madeHere';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { traducir } from '../../i18n';
import type { GhostTask } from '../../records/task';
import { mostrarError } from '../../ui/kit';
import { useGoneFor } from '../../ui/useGoneFor';
import type { TaskId, TaskStore } from '../store/types';
import type { TaskOverlays } from './contexts';

const PATIENCE = 10_000;
const NO_ESTA = traducir('Esa tarea ya no existe, o no podés verla acá.');

interface Pedida {
  id: TaskId;
  editar: boolean;
}

/** The task that another section asks for, until it has been shown. Later it would come as a surprise. */
export function useTareaPedida() {
  const [pedida, setPedida] = useState<Pedida | null>(null);
  useWindowEvents({
    'qv:highlight-task': ({ taskId, id, editar = false }) => {
      const wanted = taskId ?? id;
      setPedida(wanted === undefined ? null : { id: wanted, editar });
    },
  });
  useEffect(() => {
    if (!pedida) return;
    const timer = setTimeout(() => setPedida(null), PATIENCE);
    return () => clearTimeout(timer);
  }, [pedida]);
  return [pedida, setPedida] as const;
}

/** Brings its row into view. One that no row shows, because it is closed or filtered out, opens in the editor. */
export function useMostrarPedida(
  pedida: Pedida | null,
  onMostrada: (none: null) => void,
  { tareas, estado, sincronizando, cargandoCerradas }: TaskStore,
  provisorias: readonly GhostTask[],
  { abrirEditor }: TaskOverlays,
): void {
  const task = pedida && tareas.find(({ id }) => isSameId(id, pedida.id));
  const provisoria = pedida && provisorias.find(({ id }) => id === pedida.id);
  const isKnown = Boolean(task ?? provisoria);
  const show = useEffectEvent(() => {
    const found = task ?? provisoria;
    if (!pedida || !found) return;
    onMostrada(null);
    const row = document.querySelector(`[data-task-id="${CSS.escape(String(found.id))}"]`);
    if (row) {
      light(row);
      // The keyboard goes on where the eyes are: in its menu, since one more Enter would tick it off.
      row.querySelector<HTMLElement>('[aria-haspopup="menu"]')?.focus({ preventScroll: true });
    }
    if (task && (pedida.editar || !row)) abrirEditor(task);
    // A provisional one has no editor: its words stand in the note.
    if (!task && !row) mostrarError(NO_ESTA);
  });
  useEffect(() => {
    if (!isKnown) return;
    // What has just arrived is drawn by then.
    const frame = requestAnimationFrame(() => show());
    return () => cancelAnimationFrame(frame);
  }, [isKnown]);

  const isRead = (estado === 'listo' || estado === 'vacio') && !sincronizando && !cargandoCerradas;
  useGoneFor(pedida !== null && !isKnown && isRead, () => {
    onMostrada(null);
    mostrarError(NO_ESTA);
  });
}

function light(row: Element) {
  // More is drawn on the way there, which leads a smooth scroll from far astray.
  row.scrollIntoView({ block: 'center' });
  requestAnimationFrame(() =>
    requestAnimationFrame(() => row.scrollIntoView({ block: 'center', behavior: 'smooth' })),
  );
  const ring = { outline: '2px solid var(--blue)', outlineOffset: '-2px' };
  row.animate([ring, { ...ring, offset: 0.8 }, { ...ring, outlineColor: 'transparent' }], 2600);
}
