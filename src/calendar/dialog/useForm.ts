import { useState } from 'react';
import type {
  CalendarEvent,
  EventAttendee,
  EventChanges,
  NewEvent,
} from '../../records/calendar/event';
import {
  type EventRecurrence,
  moveRepetition,
  repetitionsOf,
  weekdaysAfter,
} from '../../records/calendar/series';
import { addDays } from '../../records/days';
import type { RelatedEntities } from '../../records/task';
import type { EventEdition } from '../events/changes';
import { shownWhen } from '../events/changes';
import type { OpenedEvent } from '../maps/events';
import { horaQueAcompana } from '../planner/minutes';

/** What the event dialog holds until it is saved. */
export interface EventForm {
  collectionId: string | null;
  title: string;
  description: string;
  /** What it grew from, where somebody goes on with what they once began. */
  description_base?: string | null | undefined;
  startDate: string;
  endDate: string;
  allDay: boolean;
  startTime: string;
  endTime: string;
  recurrence: EventRecurrence | null;
  alerts: number[] | null;
  related: RelatedEntities;
  guests: EventAttendee[];
  guestsEdited: boolean;
  conference: 'add' | 'remove' | null;
}

export type EditForm = (change: Partial<EventForm>) => void;

/** A new event has an hour unless its request says otherwise. */
export function formOf(
  given: Partial<CalendarEvent & NewEvent & EventEdition>,
  day: string,
): EventForm {
  const startDate = given.start_date ?? day;
  return {
    collectionId: given.collection_id ?? null,
    title: given.title ?? '',
    description: given.description ?? '',
    description_base: given.description_base,
    startDate,
    endDate: given.end_date ?? startDate,
    allDay: given.all_day === true,
    startTime: given.start_time ?? '09:00',
    endTime: given.end_time ?? '10:00',
    recurrence: given.recurrence ?? null,
    alerts: given.alerts ?? null,
    related: given.related_entities ?? {},
    guests: given.attendees ?? [],
    guestsEdited: false,
    conference: null,
  };
}

/**
 * What takes less than a day keeps its length wherever it begins: an end before its beginning is one on the next
 * day. Longer events only can't end before the day on which they begin.
 */
export function editedForm(before: EventForm, change: Partial<EventForm>): EventForm {
  const after = { ...before, ...change };
  const { startDate, endDate, startTime, endTime, allDay } = before;
  const isOfDay =
    endDate === startDate || (!allDay && endDate === addDays(startDate, 1) && endTime < startTime);
  if (isOfDay && (change.startDate || change.startTime)) {
    const end = horaQueAcompana(endTime, startTime, after.startTime);
    return { ...after, endDate: after.startDate, endTime: end };
  }
  return after.endDate < after.startDate ? { ...after, endDate: after.startDate } : after;
}

export function useForm(initial: () => EventForm): [EventForm, EditForm] {
  const [form, setForm] = useState(initial);
  return [form, (change) => setForm((before) => editedForm(before, change))];
}

/** Nothing that repeats has its next time later. */
const LONGEST_STEP = 4 * 366;

/** Whether one repetition isn't over yet when the next one begins. */
export function lastsIntoNext(form: EventForm): boolean {
  const { startDate, endDate, startTime, endTime, allDay, recurrence } = form;
  const [until = ''] = [endDate, addDays(startDate, LONGEST_STEP)].sort();
  const repeating = { start_date: startDate, recurrence };
  const [next] = recurrence ? repetitionsOf(repeating, addDays(startDate, 1), until) : [];
  return next !== undefined && (allDay || next < endDate || endTime > startTime);
}

/**
 * How it repeats, and since when. The rule of a series goes along with the day that a repetition gets, unless
 * somebody writes another one; which days that is for is asked later.
 */
export function seriesOf(event: OpenedEvent | null, { recurrence: value, startDate }: EventForm) {
  if (!value || !event?.recurrence) return { value, begins: startDate };
  const day = shownWhen(event).start_date;
  if (day === startDate) return { value, begins: event.start_date };
  if (value !== event.recurrence) return { value, begins: null };
  const byweekday = weekdaysAfter(value, day, startDate);
  const { recurrence } = moveRepetition(event, 'all', day, startDate).moved;
  return { value: byweekday ? { ...value, byweekday } : (recurrence ?? value), begins: null };
}

/** The colour is its calendar's; the last two are there only where somebody wants them changed. */
type AlwaysSaved = Required<Omit<EventChanges, 'color' | 'attendees' | 'conference_action'>>;

/** What is saved, without what says where the event is kept. */
const fieldsOf = (form: EventForm): EventChanges & AlwaysSaved => ({
  title: form.title.trim(),
  description: form.description.trim() || null,
  start_date: form.startDate,
  end_date: form.endDate,
  all_day: form.allDay,
  start_time: form.allDay ? null : form.startTime,
  end_time: form.allDay ? null : form.endTime,
  recurrence: form.recurrence,
  alerts: form.alerts,
  related_entities: form.related,
  ...(form.guestsEdited && { attendees: form.guests }),
  ...(form.conference && { conference_action: form.conference }),
});

/** Whether saving one would store the same as saving the other. */
export const isSameForm = (one: EventForm, other: EventForm): boolean =>
  JSON.stringify(newEventOf(one)) === JSON.stringify(newEventOf(other));

export const newEventOf = (form: EventForm): NewEvent => ({
  ...fieldsOf(form),
  collection_id: form.collectionId,
});

export function editionOf(form: EventForm, event: CalendarEvent): EventEdition & AlwaysSaved {
  const isMoved = form.collectionId !== (event.collection_id ?? null);
  return {
    ...fieldsOf(form),
    description_base: form.description_base,
    ...(isMoved && { move_to_collection_id: form.collectionId }),
  };
}
