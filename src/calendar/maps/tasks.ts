import type { CalendarEvent } from '../../records/calendar/event';
import { dayPartsOf } from '../../records/calendar/series';
import { addDays } from '../../records/days';
import { esProvisoria, estaCerrada, type ScreenTask } from '../../records/task';
import { esSoloLectura } from '../../records/taskReadOnly';
import { mondayOf } from '../days';
import { type EventsByDate, isOver, type LocalNow, type Occurrence } from './events';

export type TasksByDate = ReadonlyMap<string, readonly ScreenTask[]>;

/** The tasks that are done during an event. */
export interface LinkedTaskState {
  /** Those still to be done. */
  pending: readonly ScreenTask[];
  resolved: boolean;
  /** The event is over, and they aren't done. */
  overdue: boolean;
}

/** The block of time that a task has in the calendar. */
interface TaskBlock {
  /** Of its event. */
  id: string;
  start: string;
  isOver: boolean;
}

/** Where a task shows, and not on its own day. */
export type ScheduledTasks = ReadonlyMap<string, TaskBlock>;

/**
 * Of several blocks the coming one shows the task, else the last one. What wasn't done in any of them stands on
 * its own day again where that is a later one.
 */
export function scheduledTasks(
  events: EventsByDate,
  taskById: ReadonlyMap<string, ScreenTask>,
  now: LocalNow,
): ScheduledTasks {
  const scheduled = new Map<string, TaskBlock>();
  for (const event of new Set([...events.values()].flat())) {
    if (!event.event_tasks?.length) continue;
    const block = {
      id: event.id,
      start: `${event._occDate}${event.start_time ?? ''}`,
      isOver: isOver(event, event._occDate, now),
    };
    for (const { task_id: id } of event.event_tasks) {
      const task = taskById.get(id);
      const former = scheduled.get(id);
      if (!task || !isOfDay(event, task) || (former && !comesFirst(block, former))) continue;
      if (block.isOver && !estaCerrada(task) && (task.due_date ?? '') > event._occDate) continue;
      scheduled.set(id, block);
    }
  }
  return scheduled;
}

function comesFirst(block: TaskBlock, other: TaskBlock): boolean {
  if (block.isOver !== other.isOver) return other.isOver;
  return block.isOver ? block.start > other.start : block.start < other.start;
}

/** The tasks for which a block is still to come, or under way. */
export function tasksWithTime(
  events: readonly CalendarEvent[],
  taskById: ReadonlyMap<string, ScreenTask>,
  now: LocalNow,
): ReadonlySet<string> {
  const ids = events.flatMap((event) =>
    (event.event_tasks ?? []).flatMap(({ task_id: id }) => {
      const day = event.recurrence ? taskById.get(id)?.due_date : event.start_date;
      const isHeld = day && dayPartsOf(event, day, day).some(({ first }) => first === day);
      return isHeld && !isOver(event, day, now) ? id : [];
    }),
  );
  return new Set(ids);
}

/** A repetition holds only what is due on its day; any other event all that is linked with it. */
const isOfDay = ({ recurrence, _occDate }: Occurrence, { due_date }: ScreenTask) =>
  !recurrence || due_date === _occDate;

export function linkedTaskState(
  event: Occurrence,
  taskById: ReadonlyMap<string, ScreenTask>,
  scheduled: ScheduledTasks,
  now: LocalNow,
): LinkedTaskState | null {
  const linked = (event.event_tasks ?? []).filter(
    ({ task_id: id }) => (scheduled.get(id)?.id ?? event.id) === event.id,
  );
  if (linked.length === 0 || taskById.size === 0) return null;
  const pending = linked.flatMap(({ task_id: id }) => {
    const task = taskById.get(id);
    return task && !estaCerrada(task) && isOfDay(event, task) ? task : [];
  });
  const isResolved = pending.length === 0;
  const overdue = !isResolved && isOver(event, event._occDate, now);
  return { pending, resolved: isResolved, overdue };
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

/** Whether a person can change nothing of a task here. Lines of a daily note only become one. */
export const estaFija = (task: ScreenTask, mayWrite: boolean): boolean =>
  !mayWrite || (esSoloLectura(task) && !esProvisoria(task));

/** What waits for a day, provisional tasks last. */
export function undatedTasks(tasks: readonly ScreenTask[]): ScreenTask[] {
  const undated = tasks.filter((task) => !task.due_date && !isElsewhere(task));
  return [...undated.filter((t) => !esProvisoria(t)), ...undated.filter(esProvisoria)];
}

const isElsewhere = (task: ScreenTask) =>
  !esProvisoria(task) &&
  (esSoloLectura(task) || estaCerrada(task) || (task.urgency ?? 'sin_fecha') !== 'sin_fecha');
