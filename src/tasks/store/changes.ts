import { estaCerrada, type ScreenTask, urgenciaDeFecha } from '../../records/task';

/** The fields of a task that change, by the names that the server has for them. */
export type CambioDeTarea = Partial<Omit<ScreenTask, 'id' | 'urgency' | 'hecha'>>;

/** A task after a change, with what follows from its fields. */
export function conCambio(task: ScreenTask, cambio: CambioDeTarea): ScreenTask {
  const changed = { ...task, ...cambio };
  return {
    ...changed,
    urgency: urgenciaDeFecha(changed.due_date?.slice(0, 10)) ?? 'sin_fecha',
    hecha: estaCerrada({ status: changed.status }),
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
