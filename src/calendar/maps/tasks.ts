import { addDays } from '../../records/days';
import { esProvisoria, estaCerrada, type ScreenTask } from '../../records/task';
import { esSoloLectura } from '../../records/taskReadOnly';
import { mondayOf } from '../days';
import { type EventsByDate, endOf, type Occurrence } from './events';

export type TasksByDate = ReadonlyMap<string, readonly ScreenTask[]>;

/** The tasks that are done during an event. */
export interface LinkedTaskState {
  /** Those still to be done. */
  pending: readonly ScreenTask[];
  resolved: boolean;
  /** The event is over, and they aren't done. */
  overdue: boolean;
}

/** A moment by the clock on the wall. */
export interface LocalNow {
  today: string;
  minutes: number;
}

/** Where a task shows: in the first event that is drawn and holds it. */
export type ScheduledTasks = ReadonlyMap<string, { id: string; start: string }>;

export function scheduledTasks(
  events: EventsByDate,
  taskById: ReadonlyMap<string, ScreenTask>,
): ScheduledTasks {
  const scheduled = new Map<string, { id: string; start: string }>();
  for (const event of new Set([...events.values()].flat())) {
    const start = `${event._occDate}${event.start_time ?? ''}`;
    for (const { task_id: id } of event.event_tasks ?? []) {
      const task = taskById.get(id);
      const former = scheduled.get(id);
      if (!task || !isOfDay(event, task) || (former && former.start <= start)) continue;
      scheduled.set(id, { id: event.id, start });
    }
  }
  return scheduled;
}

/** A repetition holds only what is due on its day; any other event all that is linked with it. */
const isOfDay = ({ recurrence, _occDate }: Occurrence, { due_date }: ScreenTask) =>
  !recurrence || due_date === _occDate;

export function linkedTaskState(
  event: Occurrence,
  taskById: ReadonlyMap<string, ScreenTask>,
  scheduled: ScheduledTasks,
  { today, minutes }: LocalNow,
): LinkedTaskState | null {
  const linked = (event.event_tasks ?? []).filter(
    ({ task_id: id }) => (scheduled.get(id)?.id ?? event.id) === event.id,
  );
  if (linked.length === 0 || taskById.size === 0) return null;
  const pending = linked.flatMap(({ task_id: id }) => {
    const task = taskById.get(id);
    return task && !estaCerrada(task) && isOfDay(event, task) ? task : [];
  });
  const end = endOf(event, event._occDate);
  const isOver = end.day < today || (end.day === today && end.minutes <= minutes);
  const isResolved = pending.length === 0;
  return { pending, resolved: isResolved, overdue: !isResolved && isOver };
}

/** Tasks on their days, except for those that an event shows. Placing one writes no date. */
export function tasksByDate(
  tasks: readonly ScreenTask[],
  scheduled: ScheduledTasks,
  today: string,
): TasksByDate {
  const days = new Map<string, ScreenTask[]>();
  for (const task of tasks) {
    const day = scheduled.has(String(task.id)) ? null : dayOf(task, today);
    if (!day) continue;
    const list = days.get(day);
    if (list) list.push(task);
    else days.set(day, [task]);
  }
  return days;
}

/** An undated task shows where its span ends, or on the day that its urgency stands for. */
export function dayOf(task: ScreenTask, today: string): string | null {
  const day = task.due_date ?? task.end_date ?? task.start_date;
  if (day) return day.slice(0, 10);
  switch (task.urgency) {
    case 'hoy':
      return today;
    case 'manana':
      return addDays(today, 1);
    case 'esta_semana':
      return mondayOf(today);
    case 'proxima_semana':
      return addDays(mondayOf(today), 7);
    default:
      return null;
  }
}

/** What waits for a day, provisional tasks last. */
export function undatedTasks(tasks: readonly ScreenTask[]): ScreenTask[] {
  const undated = tasks.filter((task) => !task.due_date && !isElsewhere(task));
  return [...undated.filter((t) => !esProvisoria(t)), ...undated.filter(esProvisoria)];
}

const isElsewhere = (task: ScreenTask) =>
  !esProvisoria(task) &&
  (esSoloLectura(task) || estaCerrada(task) || (task.urgency ?? 'sin_fecha') !== 'sin_fecha');
