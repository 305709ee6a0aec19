import { isoDay } from '../../records/days';
import { esBacklog, estaCerrada, type ScreenTask } from '../../records/task';

type Leido = Pick<
  ScreenTask,
  'status' | 'hecha' | 'backlog' | 'due_date' | 'completed_at' | 'urgent'
>;

interface TareaDeAgenda extends Partial<Leido> {
  deleted_at?: string | null;
  dueDate?: string | null;
  urgentOverride?: boolean | null;
}

/** What is open and due by the day: first what is overdue, and in each part what is urgent. */
export function tareasHastaElDia<Tarea extends TareaDeAgenda>(
  tareas: readonly Tarea[] | null | undefined,
  dia: string,
): (Tarea & { vencida: boolean })[] {
  if (!tareas || !dia) return [];
  const found = tareas.flatMap((tarea) => {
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
): (Tarea & { hecha: boolean })[] {
  return (tareas ?? [])
    .filter(
      ({ status, completed_at }) =>
        status === 'completed' && completed_at && isoDay(new Date(completed_at)) === dia,
    )
    .map((tarea) => ({ ...tarea, hecha: true }));
}

export function itemsDelDia<Item extends { date?: string | null }>(
  items: readonly Item[] | null | undefined,
  dia: string,
): Item[] {
  return (items ?? []).filter(({ date }) => date?.slice(0, 10) === dia);
}

const estaAbierta = (tarea: TareaDeAgenda) =>
  !estaCerrada(tarea) && !esBacklog(tarea) && !tarea.deleted_at;

const esUrgente = ({ urgent, urgentOverride }: TareaDeAgenda) => Boolean(urgent || urgentOverride);
