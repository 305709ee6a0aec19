import type { CalendarEvent, EventChanges } from '../../records/calendar/event';
import { moveRepetition, type Scope, withoutRepetition } from '../../records/calendar/series';
import { addDays, daysBetween } from '../../records/days';
import type { Occurrence } from '../maps/events';
import { aHora } from '../planner/minutes';

/** What a list of events looks like after a change, before the server has answered. */

const OF_WHEN = [
  'start_date',
  'end_date',
  'all_day',
  'start_time',
  'end_time',
  'recurrence',
] as const satisfies readonly (keyof EventChanges)[];

/** What the event doesn't have: it is there only where somebody wants it done. */
const ORDERS: readonly string[] = ['move_to_collection_id', 'conference_action'];

const isSame = (a: unknown, b: unknown) => JSON.stringify(a ?? null) === JSON.stringify(b ?? null);

/**
 * Of what was saved, only what differs from the event as it was opened: others may have changed the rest
 * meanwhile. Days, hours and repetition belong together, and all of them go where one does.
 */
export function changesOf<Record extends EventChanges>(
  opened: CalendarEvent,
  record: Record,
): Partial<Record> {
  const differs = (name: string) =>
    ORDERS.includes(name) ||
    !isSame(opened[name as keyof CalendarEvent], record[name as keyof Record]);
  const isMoved = OF_WHEN.some((name) => name in record && differs(name));
  return Object.fromEntries(
    Object.entries(record).filter(([name]) =>
      (OF_WHEN as readonly string[]).includes(name) ? isMoved : differs(name),
    ),
  ) as Partial<Record>;
}

/** Its repetitions came with their days only as long as nobody here says when they are. */
export function withChanges(event: CalendarEvent, changes: EventChanges): CalendarEvent {
  const { days, ...rest } = event;
  const isMoved = OF_WHEN.some((name) => name in changes);
  const given = Object.fromEntries(
    Object.entries(changes).filter(([, value]) => value !== undefined),
  );
  return { ...rest, ...(days && !isMoved ? { days } : {}), ...given } as CalendarEvent;
}

/** An event without a repetition, or without that one and all after it. Null where none is left. */
export function withoutOccurrence(
  event: CalendarEvent,
  scope: Scope,
  repetition: string,
): CalendarEvent | null {
  if (!event.days || scope === 'all') return withoutRepetition(event, scope, repetition);
  const days = event.days.filter((each) =>
    scope === 'this' ? each.repetition !== repetition : each.repetition < repetition,
  );
  return { ...event, days };
}

/** A move that somebody has made with the pointer, and may still give up. */
export interface PendingEventChange {
  ev: Occurrence;
  modo: ModoDeMovimiento;
  fromDateStr: string;
  toDateStr: string;
  startMin: number;
  durMin: number;
  sMin0: number;
  durMin0: number;
  /** Of a series of this workspace: which repetitions go along. */
  alcance: Scope;
}

export type ModoDeMovimiento = 'mover' | 'arriba' | 'abajo';

export const horasDe = (start: number, length: number) => ({
  start_time: aHora(start),
  end_time: aHora(Math.min(start + length, LAST_MINUTE)),
});

const LAST_MINUTE = 24 * 60 - 1;

/** A series that is the workspace's own can be moved in parts. */
export const esSerieLocal = ({ recurrence, external_id }: CalendarEvent): boolean =>
  Boolean(recurrence?.type) && !external_id;

/** The event as it goes on, and what has become an event of its own. */
export function movedSeries(change: PendingEventChange): {
  stays: CalendarEvent | null;
  moved: CalendarEvent;
} {
  const { ev, alcance, fromDateStr: from, toDateStr: to, startMin, durMin } = change;
  const { days: _, ...event } = ev as CalendarEvent;
  const { stays, moved } = moveRepetition(event, alcance, from, to);
  return {
    stays: stays && (ev.days ? withoutOccurrence(ev, alcance, ev._repetition) : stays),
    moved: { ...moved, ...horasDe(startMin, durMin), end_date: moved.start_date },
  };
}

/** A whole event on its way to another day, with all of its repetitions. */
export function movedWhole(change: PendingEventChange): EventChanges {
  const { ev, fromDateStr: from, toDateStr: to, startMin, durMin } = change;
  const days = daysBetween(from, to) ?? 0;
  const hours = horasDe(startMin, durMin);
  if (!ev.recurrence) {
    const start_date = addDays(ev.start_date, days);
    return { start_date, end_date: start_date, all_day: false, ...hours, recurrence: null };
  }
  const { start_date, recurrence = null } = moveRepetition(
    ev as CalendarEvent,
    'all',
    from,
    to,
  ).moved;
  return { start_date, end_date: start_date, all_day: false, ...hours, recurrence };
}
