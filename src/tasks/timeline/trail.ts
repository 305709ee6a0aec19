import { addDays } from '../../records/days';
import type { EstadoDeTarea, ScreenTask } from '../../records/task';
import { diaDe, diasDe, primerDia, type TaskSpan, ultimoDia } from './spans';

type Marca = Pick<TaskSpan, 'desde' | 'hasta'> & { dias: number };

/** What a task that is still open leaves around its span. */
export interface EstelaDeTarea {
  /** How long it has waited, or been in progress, without a start date. */
  antes: (Marca & { motivo: 'curso' | 'espera' }) | null;
  /** The time that is left. */
  plazo: Marca | null;
  /** How late it is. */
  despues: Marca | null;
}

const SIN_ESTELA: EstelaDeTarea = { antes: null, plazo: null, despues: null };

interface Momento {
  hoy: string;
  estado: EstadoDeTarea | 'ghost';
  /** Days that are drawn of a long wait. */
  tope?: number;
}

export function estelaDeTarea(
  task: ScreenTask,
  { desde, hasta }: TaskSpan,
  { hoy, estado, tope = 120 }: Momento,
): EstelaDeTarea {
  if (estado !== 'pending' && estado !== 'wip') return SIN_ESTELA;
  const marca = (from: string, to: string): Marca => {
    const span = { desde: from, hasta: to };
    return { ...span, dias: diasDe(span) };
  };
  const since = diaDe((estado === 'wip' && task.wip_since) || task.created_at);
  const dayBefore = addDays(desde, -1);
  const until = primerDia(dayBefore, hoy);
  const hasWaited = !task.start_date && since !== null && since <= until;
  const tomorrow = addDays(hoy, 1);
  const firstDrawn = addDays(until, 1 - tope);
  return {
    antes: hasWaited
      ? {
          ...marca(since, until),
          desde: ultimoDia(since, firstDrawn),
          motivo: estado === 'wip' ? 'curso' : 'espera',
        }
      : null,
    plazo: hasWaited && desde > tomorrow ? marca(tomorrow, dayBefore) : null,
    despues: hasta < hoy ? marca(addDays(hasta, 1), hoy) : null,
  };
}
