import { useMemo, useState } from 'react';
import type { FirstAttempt } from '../../backend/calls/calendar';
import type { CalendarEvent, NewEvent } from '../../records/calendar/event';
import type { ScreenTask } from '../../records/task';
import type { Ancla } from '../../ui/kit';
import type { CalendarOverlays, Point, QuickEvent } from '../contexts';
import type { EventEdition, PendingEventChange } from '../events/changes';
import type { UnsavedEvent } from '../events/useEventActions';
import type { Occurrence } from '../maps/events';
import type { GhostItem } from '../maps/ghosts';
import type { RecapMarker } from '../maps/marks';

/** The one thing that is open over the calendar. */
export type Abierto =
  | {
      que: 'evento';
      event: CalendarEvent | Occurrence;
      inicial: EventEdition | null;
      first?: FirstAttempt | undefined;
    }
  | {
      que: 'nuevo';
      inicial: Partial<NewEvent> & { start_date: string };
      task?: ScreenTask | undefined;
      first?: FirstAttempt | undefined;
    }
  | { que: 'menu'; event: Occurrence; ancla: Ancla }
  | { que: 'recap'; recap: RecapMarker; ancla: Ancla }
  | { que: 'eventoRapido'; pedido: QuickEvent }
  | { que: 'tareaRapida'; pedido: { dateStr: string | null; clickPos: Point } }
  | { que: 'mover'; change: PendingEventChange }
  | { que: 'fantasma'; item: GhostItem; rect: DOMRect };

interface Capa {
  id: number;
  abierto: Abierto;
}

let count = 0;
const capa = (abierto: Abierto): Capa => ({ id: ++count, abierto });

export function useOverlays() {
  const [capas, setCapas] = useState<readonly Capa[]>([]);
  const ways = useMemo(() => {
    const open = (abierto: Abierto) => setCapas(([, ...later]) => [capa(abierto), ...later]);
    const abrir: CalendarOverlays = {
      abrirEvento: (event) => open({ que: 'evento', event, inicial: null }),
      nuevoEvento: (inicial, task) => open({ que: 'nuevo', inicial, task }),
      abrirMenuDeEvento: (event, ancla) => open({ que: 'menu', event, ancla }),
      abrirMenuDeRecap: (recap, ancla) => open({ que: 'recap', recap, ancla }),
      eventoRapido: (pedido) => open({ que: 'eventoRapido', pedido }),
      tareaRapida: (pedido) => open({ que: 'tareaRapida', pedido }),
      confirmarMovimiento: (change) => open({ que: 'mover', change }),
      abrirFantasma: (item, rect) => open({ que: 'fantasma', item, rect }),
    };
    return {
      abrir,
      /** What couldn't be saved opens again, once nothing else is open. */
      devolver(unsaved: UnsavedEvent) {
        const { event, record, first } = unsaved;
        const back: Abierto = event
          ? { que: 'evento', event, inicial: record, first }
          : { que: 'nuevo', inicial: unsaved.record, task: unsaved.task, first };
        setCapas((now) => [...now, capa(back)]);
      },
    };
  }, []);
  const [{ id, abierto } = { id: 0, abierto: null }] = capas;
  /** Leaves alone what was opened in its place. */
  const cerrar = () => setCapas((now) => (now[0]?.id === id ? now.slice(1) : now));
  return { ...ways, id, abierto, cerrar };
}
