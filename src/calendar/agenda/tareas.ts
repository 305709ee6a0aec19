import { isoDay } from '../../records/days';

export interface TareaDeAgenda {
  status?: string;
  deleted_at?: string | null;
  backlog?: boolean;
  due_date?: string | null;
  dueDate?: string | null;
  completed_at?: string | null;
  urgent?: unknown;
  urgentOverride?: unknown;
}

/** What is open and due by the day: first what is overdue, and in each part what is urgent. */
export function tareasHastaElDia<Tarea extends TareaDeAgenda>(
  tareas: readonly Tarea[] | null | undefined,
  dia: string,
): (Tarea & { vencida: boolean })[] {
  if (!Array.isArray(tareas) || !dia) return [];
  const found = tareas.flatMap((tarea: Tarea) => {
    const due = (tarea.due_date || tarea.dueDate || '').slice(0, 10);
    return due && due <= dia && estaAbierta(tarea) ? [{ ...tarea, vencida: due < dia }] : [];
  });
  return found.sort(
    (a, b) => Number(b.vencida) - Number(a.vencida) || Number(esUrgente(b)) - Number(esUrgente(a)),
  );
}

/** What was finished on the day, as this device counts days. */
export function tareasHechasElDia<Tarea extends TareaDeAgenda>(
  tareas: readonly Tarea[] | null | undefined,
  dia: string,
): (Tarea & { hecha: true })[] {
  if (!Array.isArray(tareas)) return [];
  return tareas
    .filter(
      ({ status, completed_at }: Tarea) =>
        status === 'completed' && completed_at && isoDay(new Date(completed_at)) === dia,
    )
    .map((tarea: Tarea) => ({ ...tarea, hecha: true as const }));
}

export function itemsDelDia<Item extends { date?: string | null }>(
  items: readonly Item[] | null | undefined,
  dia: string,
): Item[] {
  return (items ?? []).filter(({ date }) => date?.slice(0, 10) === dia);
}

const estaAbierta = ({ status, deleted_at, backlog }: TareaDeAgenda) =>
  status !== 'completed' && status !== 'cancelled' && !deleted_at && backlog !== true;

const esUrgente = ({ urgent, urgentOverride }: TareaDeAgenda) => Boolean(urgent || urgentOverride);
