import { addDays, daysBetween } from '../../records/days';
import { plegar } from '../../records/search';
import { estaCerrada, type ScreenTask, urgenciaDeFecha } from '../../records/task';

/** The fields of a task that change, by the names that the server has for them. */
export type CambioDeTarea = Partial<Omit<ScreenTask, 'id' | 'urgency' | 'hecha'>>;

/** A task after a change, with what follows from its fields. */
export function conCambio(task: ScreenTask, cambio: CambioDeTarea): ScreenTask {
  const changed = { ...task, ...movedSpan(task, cambio), ...cambio };
  return {
    ...changed,
    urgency: urgenciaDeFecha(changed.due_date?.slice(0, 10)) ?? 'sin_fecha',
    hecha: estaCerrada({ status: changed.status }),
  };
}

/** A task that is due later is also begun later, by as many days, unless its span changes by itself. */
function movedSpan(
  { start_date: start, end_date: end, due_date: before }: ScreenTask,
  { due_date: due, ...cambio }: CambioDeTarea,
) {
  if (!due || !before || 'start_date' in cambio || 'end_date' in cambio) return {};
  const days = daysBetween(before.slice(0, 10), due.slice(0, 10)) ?? 0;
  return {
    ...(start && { start_date: addDays(start.slice(0, 10), days) }),
    ...(end && { end_date: addDays(end.slice(0, 10), days) }),
  };
}

/** Two lists as one; what stands in both is taken from the first. */
export function unirTareas(
  first: readonly ScreenTask[],
  second: readonly ScreenTask[],
): ScreenTask[] {
  const seen = new Set(first.map(({ id }) => String(id)));
  return [...first, ...second.filter(({ id }) => !seen.has(String(id)))];
}

/** The open tasks that have a title in common with another one, by their ids. */
export function tareasRepetidas(tasks: readonly ScreenTask[]): ReadonlySet<ScreenTask['id']> {
  const byTitle = new Map<string, ScreenTask['id'][]>();
  for (const task of tasks) {
    if (estaCerrada(task)) continue;
    const title = plegar(task.title.trim());
    byTitle.set(title, [...(byTitle.get(title) ?? []), task.id]);
  }
  return new Set([...byTitle.values()].filter(({ length }) => length > 1).flat());
}
