import type { CalendarEvent, EventChanges, NewEvent } from '../../records/calendar/event';
import {
  moveRepetition,
  moveWhole,
  type Scope,
  withoutRepetition,
} from '../../records/calendar/series';
import { addDays, daysBetween } from '../../records/days';
import { isSameBesidesEnd } from '../dialog/recurrence';
import { isRepetition, type OpenedEvent, type Repetition } from '../maps/events';
import { aHora, horaQueAcompana } from '../planner/minutes';

/** What a list of events looks like after a change, before the server has answered. */

/** What the event dialog saves of an event that exists. */
export type EventEdition = EventChanges & {
  move_to_collection_id?: string | null;
  /** What the description grew from, where that isn't the one of the event as it was opened. */
  description_base?: string | null | undefined;
};

const OF_WHEN = [
  'start_date',
  'end_date',
  'all_day',
  'start_time',
  'end_time',
  'recurrence',
] as const satisfies readonly (keyof EventChanges)[];

/** How long it lasts, and from when. */
const HOURS: readonly string[] = ['end_date', 'all_day', 'start_time', 'end_time'];

/** What the event doesn't have: it is there only where somebody wants it done. */
const ORDERS: readonly string[] = ['move_to_collection_id', 'conference_action'];

const isSame = (a: unknown, b: unknown) => JSON.stringify(a ?? null) === JSON.stringify(b ?? null);

/** The days and hours of an event. */
export type When = Pick<
  CalendarEvent,
  'start_date' | 'end_date' | 'all_day' | 'start_time' | 'end_time'
>;

const whenOf = ({ start_date, end_date, all_day, start_time, end_time }: When): When => ({
  start_date,
  end_date,
  all_day,
  start_time,
  end_time,
});

/** When it is for its dialog: a repetition on the day that was pressed, and not on that of the first one. */
export function shownWhen(event: OpenedEvent): When {
  const { recurrence, days, _occDate: day, _repetition } = event;
  const own = days?.find(({ repetition }) => repetition === _repetition);
  const nights = daysBetween(event.start_date, event.end_date) ?? 0;
  const isOfSeries = recurrence && day;
  const when = isOfSeries ? { start_date: day, end_date: addDays(day, nights), ...own } : {};
  const shown = whenOf({ ...event, ...when });
  const { start_time, end_time } = shown;
  return {
    ...shown,
    end_time: end_time ?? (start_time && horaQueAcompana('01:00', '00:00', start_time)),
  };
}

/**
 * Of what was saved, only what differs from the event as it was opened: others may have changed the rest
 * meanwhile. Days, hours and repetition belong together, and all of them go where one does, but for the hours of
 * what only repeats otherwise. The day that a repetition was opened on isn't the one on which its series begins,
 * unless it is all that is left.
 */
export function changesOf<Record extends EventChanges>(
  opened: OpenedEvent,
  record: Record,
): Partial<Record> {
  const shown = { ...opened, ...shownWhen(opened) };
  const differs = (name: string) =>
    ORDERS.includes(name) ||
    !isSame(shown[name as keyof CalendarEvent], record[name as keyof Record]);
  const moved = OF_WHEN.filter((name) => name in record && differs(name));
  const isMoved = moved.length > 0;
  const changes = Object.entries(record).filter(([name]) =>
    (OF_WHEN as readonly string[]).includes(name) ? isMoved : differs(name),
  );
  const isOfSeries = opened.recurrence && opened._occDate && record.recurrence !== null;
  const all = Object.entries({
    ...Object.fromEntries(changes),
    ...(isMoved && isOfSeries && whenOf(opened)),
  });
  const keepsHours = record.recurrence && moved.join() === 'recurrence';
  return Object.fromEntries(
    all.filter(([name]) => !(keepsHours && HOURS.includes(name))),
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

/** An event that is gone, or one day of it `isAlone`, with what somebody has written in it since, for a new one. */
export function anew(opened: OpenedEvent, typed: EventEdition, isAlone: boolean): NewEvent {
  const { title, description, alerts, recurrence, related_entities, collection_id } = opened;
  const {
    move_to_collection_id: calendar = collection_id,
    description_base: _,
    ...edition
  } = typed;
  return {
    title,
    description,
    alerts,
    recurrence: isAlone ? null : recurrence,
    related_entities,
    ...shownWhen(opened),
    ...edition,
    collection_id: calendar,
  };
}

/** Another day, hour or rule that somebody has given an event, and may still give up. */
export interface PendingEventChange {
  ev: Repetition;
  /** "repetir" changes only how it repeats. */
  modo: ModoDeMovimiento | 'repetir';
  antes: When;
  ahora: When;
  /** Of a series of this workspace: which repetitions go along. */
  alcance: Scope;
  /** What else was changed in its dialog. */
  otros?: EventEdition;
}

export type ModoDeMovimiento = 'mover' | 'arriba' | 'abajo';

/** For what begins and ends on a day, in minutes after midnight. */
export const whenAt = (day: string, start: number, length: number): When => ({
  start_date: day,
  end_date: day,
  all_day: false,
  start_time: aHora(start),
  end_time: aHora(Math.min(start + length, LAST_MINUTE)),
});

const LAST_MINUTE = 24 * 60 - 1;

/** A series that is the workspace's own can be moved in parts. */
export const esSerieLocal = ({ recurrence, external_id }: CalendarEvent): boolean =>
  Boolean(recurrence?.type) && !external_id;

/**
 * What the dialog of a repetition makes of its day or hours, or of how it repeats, and all else with it. Null where
 * they stay, or only the end of the series is another: then nobody has to say which repetitions are meant.
 */
export function repetitionMoved(
  ev: OpenedEvent,
  record: EventEdition & When,
): PendingEventChange | null {
  const [antes, ahora] = [shownWhen(ev), whenOf(record)];
  const day = antes.start_date;
  if (!ev.recurrence || !isRepetition(ev)) return null;
  const isMoved = !isSame(antes, ahora);
  const isFirst = withoutRepetition(ev, 'future', day) === null;
  const goesOn = isFirst || isSameBesidesEnd(ev.recurrence, record.recurrence, day);
  if (!isMoved && goesOn) return null;
  const { start_date, end_date, all_day, start_time, end_time, ...otros } = changesOf(ev, {
    ...record,
    ...antes,
  });
  const alcance = otros.recurrence === undefined ? 'this' : 'future';
  const moved = day === ahora.start_date ? 'abajo' : 'mover';
  return { ev, modo: isMoved ? moved : 'repetir', antes, ahora, alcance, otros };
}

/** Where an event is then, whose first repetition has gone to a day. */
function placed({ ahora }: PendingEventChange, { start_date, recurrence = null }: CalendarEvent) {
  const nights = daysBetween(ahora.start_date, ahora.end_date) ?? 0;
  return { ...ahora, start_date, end_date: addDays(start_date, nights), recurrence };
}

/** The event as it goes on, and what has become an event of its own, perhaps beside the rest from then on. */
export function movedSeries(change: PendingEventChange): {
  stays: CalendarEvent | null;
  moved: CalendarEvent;
  others: CalendarEvent | null;
} {
  const { ev, alcance, antes, ahora, otros = {} } = change;
  const { days: _, ...event } = ev as CalendarEvent;
  const { recurrence, ...fields } = otros;
  const { stays, moved, others } = moveRepetition(
    event,
    alcance,
    antes.start_date,
    ahora.start_date,
    recurrence,
  );
  return {
    stays: stays && (ev.days ? withoutOccurrence(ev, alcance, ev._repetition) : stays),
    moved: withChanges({ ...moved, ...placed(change, moved) }, fields),
    others: others ? withChanges({ ...others, ...placed(change, others) }, fields) : null,
  };
}

/** A whole event on its way to another day, with all of its repetitions. */
export function movedWhole(change: PendingEventChange): EventEdition {
  const { ev, antes, ahora, otros = {} } = change;
  const { recurrence, ...others } = otros;
  const moved = moveWhole(ev as CalendarEvent, antes.start_date, ahora.start_date, recurrence);
  return { ...others, ...placed(change, moved) };
}

/** The same for the server, which knows at what hour each of the other repetitions is. */
export const repetitionGiven = ({ ev, antes, ahora, otros }: PendingEventChange) =>
  ev.recurrence
    ? {
        ...ahora,
        recurrence: otros?.recurrence,
        from_day: ev._repetition,
        opened: { day: antes.start_date, begins: ev.start_date },
      }
    : {};
