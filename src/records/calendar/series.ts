import { addDays, dayAt, dayNumber, daysBetween } from '../days';
import { dosCifras, minutosDeHora } from '../durations';

/**
 * Events that repeat, as days of the calendar: no time zone has a say here. A repetition is named by its first
 * day. Weekdays count from 0, a Monday.
 */

export interface EventRecurrence {
  type: 'daily' | 'weekly' | 'monthly' | 'yearly';
  interval: number;
  byweekday: number[];
  /** The same day of the month as the start ("dom"), or a weekday of a given week ("dow"). */
  monthly_mode: 'dom' | 'dow';
  /** 1 to 4; -1 is the last one of the month. */
  monthly_ordinal: number;
  monthly_weekday: number;
  /** Deleted repetitions count, too. */
  count: number | null;
  until: string | null;
  exdates: string[];
  /** Where the weeks of "every second week" begin: a series that was moved takes them along. */
  week_start?: number;
  /** The days of a rule that says more than the rest of this can: the rest is then as near as it gets. */
  listed?: string[];
}

export interface RepeatingEvent {
  start_date: string;
  end_date?: string | null;
  all_day?: boolean;
  start_time?: string | null;
  end_time?: string | null;
  recurrence?: EventRecurrence | null;
  /** Where there are any, these repetitions take place in the time that was asked for, and no others. */
  days?: readonly ShownRepetition[];
}

/** A repetition as the reader's clocks show it. */
export interface ShownRepetition {
  /** Its name: its first day in the event's own zone. */
  repetition: string;
  start_date: string;
  end_date: string;
  start_time: string | null;
  end_time: string | null;
}

/** Which repetitions a change is meant for. */
export type Scope = 'this' | 'future' | 'all';

/** What an event takes of one day, in minutes after midnight. */
export interface DayPart {
  day: string;
  repetition: string;
  /** The day on which the repetition begins. */
  first: string;
  start: number;
  end: number;
}

const LAST_DAY = dayNumber('9999-12-31') ?? 0;
const WHOLE_DAY = 24 * 60;

/** The days on which an event begins, between two days that count as well. */
export function repetitionsOf(event: RepeatingEvent, from: string, to: string): string[] {
  const deleted = new Set(event.recurrence?.exdates);
  return [...allRepetitions(event, dayNumber(from) ?? LAST_DAY, dayNumber(to) ?? 0)]
    .map(dayAt)
    .filter((day) => !deleted.has(day));
}

/** The same as the reader's clocks show them. */
export const expandOccurrences = (event: RepeatingEvent, from: string, to: string): string[] =>
  shownRepetitions(event, from, to)
    .map(({ start_date }) => start_date)
    .filter((day) => day >= from && day <= to);

/** Null where all repetitions are deleted. */
export function firstRepetition(event: RepeatingEvent): string | null {
  const deleted = new Set(event.recurrence?.exdates);
  for (const number of allRepetitions(event)) {
    const day = dayAt(number);
    if (!deleted.has(day)) return day;
  }
  return null;
}

/** What an event takes of each day between two others. One that ends before it begins ends on the next day. */
export function dayPartsOf(event: RepeatingEvent, from: string, to: string): DayPart[] {
  return shownRepetitions(event, from, to).flatMap((shown) =>
    partsOf(shown, event.all_day === true, from, to),
  );
}

/** Whether an event takes anything of the days between two others. */
export const takesPlace = (event: RepeatingEvent, from: string, to: string): boolean =>
  shownRepetitions(event, from, to).some(
    (shown) => partsOf(shown, event.all_day === true, from, to).length > 0,
  );

/** Those that may have a part in the days asked for. */
function shownRepetitions(event: RepeatingEvent, from: string, to: string): ShownRepetition[] {
  if (event.days) return [...event.days];
  const { start_date, start_time = null, end_time = null } = event;
  if (!event.recurrence) {
    const end_date = event.end_date || start_date;
    return [{ repetition: start_date, start_date, end_date, start_time, end_time }];
  }
  const nights = nightsOf(event);
  return repetitionsOf(event, addDays(from, -nights - 1), to).map((repetition) => ({
    repetition,
    start_date: repetition,
    end_date: addDays(repetition, nights),
    start_time,
    end_time,
  }));
}

function partsOf(shown: ShownRepetition, isAllDay: boolean, from: string, to: string): DayPart[] {
  const { repetition, start_date: first } = shown;
  const begins = isAllDay ? 0 : (minutosDeHora(shown.start_time) ?? 0);
  const untold = isAllDay ? WHOLE_DAY : Math.min(begins + 60, WHOLE_DAY);
  const ends = (isAllDay ? null : minutosDeHora(shown.end_time)) ?? untold;
  const nights = nightsOf(shown) || Number(ends < begins);
  if (first > to) return [];
  const earliest = first < from ? (daysBetween(first, from) ?? 0) : 0;
  const latest = nights && Math.min(nights, daysBetween(first, to) ?? 0);
  return Array.from({ length: Math.max(0, latest - earliest + 1) }, (_, index) => {
    const night = earliest + index;
    return {
      day: night === 0 ? first : addDays(first, night),
      repetition,
      first,
      start: night === 0 ? begins : 0,
      end: night === nights ? ends : WHOLE_DAY,
    };
  }).filter(({ start, end }) => nights === 0 || end > start);
}

/** The event without a repetition, or without that one and all after it; null where none is left. */
export function withoutRepetition<Event extends RepeatingEvent>(
  event: Event,
  scope: Scope,
  day: string,
): Event | null {
  const { recurrence: rule } = event;
  if (!rule || scope === 'all') return null;
  const recurrence = recurrenceWithout(rule, scope, day);
  const left = { ...event, recurrence };
  return firstRepetition(left) === null ? null : left;
}

export const recurrenceWithout = (
  rule: EventRecurrence,
  scope: 'this' | 'future',
  day: string,
): EventRecurrence =>
  scope === 'this'
    ? { ...rule, exdates: [...new Set([...rule.exdates, day])] }
    : { ...rule, count: null, until: addDays(day, -1) };

interface Parted<Event> {
  stays: Event | null;
  moved: Event;
  /** What goes on beside `moved` from then on, where one rule can't tell of both. */
  others?: Event | null;
}

/**
 * The repetition of a day goes to another day, alone or with others. Where nothing `stays`, the event itself
 * has moved; otherwise `moved` is an event of its own. With `given` it repeats otherwise from then on, or no more.
 */
export function moveRepetition<Event extends RepeatingEvent>(
  event: Event,
  scope: Scope,
  from: string,
  to: string,
  given?: EventRecurrence | null,
): Parted<Event> {
  const parted = movedAlong(event, scope, from, to);
  if (given === undefined) return parted;
  const { stays, moved } = parted;
  if (given === null) return { stays, moved: { ...beginningOn(event, to), recurrence: null } };
  if (scope !== 'future') return { stays, moved: { ...moved, recurrence: given } };
  const isCountedOn = given.count === event.recurrence?.count;
  const count = given.count && given.count - (isCountedOn ? countedBefore(event, from) : 0);
  return { stays, moved: { ...beginningOn(event, to), recurrence: { ...given, count } } };
}

const countedBefore = (event: RepeatingEvent, day: string): number =>
  [...allRepetitions(event, undefined, (dayNumber(day) ?? 0) - 1)].length;

/** The same for all of a series that can't be parted. Where it repeats no more, it ends and keeps what was before. */
export function moveWhole<Event extends RepeatingEvent>(
  event: Event,
  from: string,
  to: string,
  given?: EventRecurrence | null,
): Event {
  const { recurrence: rule } = event;
  const ends = given === null && rule && withoutRepetition(event, 'future', from) !== null;
  if (!ends) return moveRepetition(event, 'all', from, to, given).moved;
  const recurrence = recurrenceWithout(rule, 'future', addDays(from, 1));
  return moveRepetition({ ...event, recurrence }, 'all', from, to).moved;
}

function movedAlong<Event extends RepeatingEvent>(
  event: Event,
  scope: Scope,
  from: string,
  to: string,
): Parted<Event> {
  const { recurrence: rule } = event;
  const days = daysBetween(from, to) ?? 0;
  const stays = withoutRepetition(event, scope, from);
  if (!rule) return { stays, moved: beginningOn(event, addDays(event.start_date, days)) };
  if (scope === 'this') return { stays, moved: { ...beginningOn(event, to), recurrence: null } };
  if (scope === 'all') return { stays, moved: shiftedSeries(event, rule, days) };
  const count = rule.count && rule.count - countedBefore(event, from);
  const rest = { ...beginningOn(event, from), recurrence: { ...rule, count } };
  if (goesApart(rule, from, to)) return { stays, ...partedWeekday(rest, from, days) };
  const byweekday = weekdaysAfter(rule, from, to);
  return {
    stays,
    moved: byweekday
      ? withWeekdayMoved(rest, byweekday, from, to)
      : shiftedSeries(rest, rest.recurrence, days),
  };
}

/**
 * The weekdays of a series that has several, once one of them has become another from a day on: the others stay.
 * Null where all repetitions go along.
 */
export function weekdaysAfter(rule: EventRecurrence, from: string, to: string): number[] | null {
  const others = othersThan(rule, from);
  if (others.length === 0 || from === to) return null;
  const after = weekdayOf(dayNumber(to) ?? 0);
  return goesApart(rule, from, to)
    ? [after]
    : [...new Set([...others, after])].sort((a, b) => a - b);
}

const othersThan = ({ type, listed, byweekday }: EventRecurrence, day: string): number[] =>
  type === 'weekly' && !listed
    ? byweekday.filter((weekday) => weekday !== weekdayOf(dayNumber(day) ?? 0))
    : [];

/** One rule can't name a day of this week and one of the next in "every second week". */
export function goesApart(rule: EventRecurrence, from: string, to: string): boolean {
  const [before = 0, after = 0] = [from, to].map((day) => dayNumber(day) ?? 0);
  const { periodOf } = patternOf(rule, before);
  return (
    rule.interval > 1 && othersThan(rule, from).length > 0 && periodOf(before) !== periodOf(after)
  );
}

/** Of a series that begins with a day, that weekday goes so many days on, and the others are a series as before. */
function partedWeekday<Event extends RepeatingEvent & { recurrence: EventRecurrence }>(
  event: Event,
  from: string,
  days: number,
): Pick<Parted<Event>, 'moved' | 'others'> {
  const { recurrence: rule } = event;
  const until = rule.count ? dayAt([...allRepetitions(event)].at(-1) ?? 0) : rule.until;
  const others = othersThan(rule, from);
  const of = (byweekday: number[]): EventRecurrence => ({
    ...rule,
    byweekday,
    count: null,
    until,
    exdates: rule.exdates.filter((day) => byweekday.includes(weekdayOf(dayNumber(day) ?? 0))),
  });
  const rest = { ...event, recurrence: of(others) };
  const first = firstRepetition(rest);
  return {
    moved: shiftedSeries(event, of([weekdayOf(dayNumber(from) ?? 0)]), days),
    others: first === null ? null : beginningOn(rest, first),
  };
}

/** The series that begins with a day, whose weekday becomes another one. The others keep what was deleted of them. */
function withWeekdayMoved<Event extends RepeatingEvent & { recurrence: EventRecurrence }>(
  event: Event,
  byweekday: number[],
  from: string,
  to: string,
): Event {
  const { recurrence: rule } = event;
  const days = daysBetween(from, to) ?? 0;
  const deleted = new Set(rule.exdates);
  const isIn = (series: RepeatingEvent, day: string) => {
    const number = dayNumber(day) ?? 0;
    return [...allRepetitions(series, number, number)].length > 0;
  };
  const tookPlace = (day: string, isOfMoved: boolean) =>
    (weekdayOf(dayNumber(day) ?? 0) === weekdayOf(dayNumber(from) ?? 0)) === isOfMoved &&
    !deleted.has(day) &&
    isIn(event, day);
  const takesPlace = (day: string) => tookPlace(day, false) || tookPlace(addDays(day, -days), true);

  const [first = from, last = to] = [from, to].sort();
  const ends = rule.count ? dayAt([...allRepetitions(event)].at(-1) ?? 0) : rule.until;
  const until = ends && addDays(ends, Math.max(days, 0));
  const recurrence = { ...rule, byweekday, count: null, until, exdates: [] };
  const moved = { ...beginningOn(event, first), recurrence };
  const asked = [
    ...repetitionsOf(moved, first, last),
    ...(ends && until ? repetitionsOf(moved, addDays(ends, -Math.abs(days)), until) : []),
    ...rule.exdates.flatMap((day) => [day, addDays(day, days)]),
  ];
  const left = [...new Set(asked)].filter((day) => !takesPlace(day) && isIn(moved, day)).sort();
  const series = { ...moved, recurrence: { ...recurrence, exdates: left } };
  const begins = firstRepetition(series) ?? first;
  const end = until && (lastRepetition(series, until) ?? until);
  const exdates = left.filter((day) => day > begins && (!end || day < end));
  return { ...beginningOn(series, begins), recurrence: { ...recurrence, until: end, exdates } };
}

/** All repetitions of a series go as many days on, and so do its end and what was deleted. */
function shiftedSeries<Event extends RepeatingEvent>(
  event: Event,
  rule: EventRecurrence,
  days: number,
): Event {
  const whole = { ...event, recurrence: { ...rule, exdates: [] } };
  const [first] = allRepetitions(whole);
  if (days === 0 || first === undefined) return { ...event, recurrence: rule };
  const turned = (weekday: number) => modulo(weekday + days, 7);
  const recurrence: EventRecurrence = {
    ...rule,
    byweekday: rule.byweekday.map(turned).sort((a, b) => a - b),
    week_start: turned(rule.week_start ?? 0),
    ...(rule.listed && { listed: rule.listed.map((day) => addDays(day, days)) }),
    ...weekdayOfMonth(first + days, rule.monthly_ordinal),
    until: null,
  };
  const moved = { ...beginningOn(event, dayAt(first + days)), recurrence };

  if (rule.listed || rule.type === 'daily' || rule.type === 'weekly') {
    const exdates = rule.exdates.map((day) => addDays(day, days));
    const until = rule.until && addDays(rule.until, days);
    return { ...moved, recurrence: { ...recurrence, exdates, until } };
  }

  // Months are uneven: the second Wednesday may come before the second Tuesday.
  const endless = { ...whole, recurrence: { ...rule, exdates: [], count: null } };
  const movedEndless = { ...moved, recurrence: { ...recurrence, exdates: [], count: null } };
  const counterpart = (day: string): string | undefined => {
    const aim = (dayNumber(day) ?? 0) + days;
    const distance = (number: number) => Math.abs(number - aim);
    const near = [...allRepetitions(movedEndless, aim - 31, aim + 31)];
    return near.sort((a, b) => distance(a) - distance(b)).map(dayAt)[0];
  };
  const exdates = rule.exdates
    .filter((day) => repetitionsOf(endless, day, day).length > 0)
    .flatMap((day) => counterpart(day) ?? []);
  const last = rule.until && lastRepetition(endless, rule.until);
  const until = rule.until && ((last && counterpart(last)) ?? addDays(rule.until, days));
  return { ...moved, recurrence: { ...recurrence, exdates, until } };
}

/** Looked for from the end: a series may go on for thousands of years. */
function lastRepetition(event: RepeatingEvent, until: string): string | undefined {
  const all = daysBetween(event.start_date, until) ?? 0;
  for (let back = 31; back < all; back *= 12) {
    const last = repetitionsOf(event, addDays(until, -back), until).at(-1);
    if (last) return last;
  }
  return repetitionsOf(event, event.start_date, until).at(-1);
}

/** Also the deleted ones, in order. */
function* allRepetitions(
  { start_date, recurrence: rule }: RepeatingEvent,
  from = Number.NEGATIVE_INFINITY,
  to = LAST_DAY,
): Generator<number> {
  const start = dayNumber(start_date);
  if (start === null) return;
  if (!rule) {
    if (start >= from && start <= to) yield start;
    return;
  }
  if (rule.listed) {
    const begin = Number.isFinite(from) ? dayAt(from) : '';
    const end = dayAt(Math.min(to, dayNumber(rule.until ?? '') ?? to));
    const asked = rule.listed.filter((day) => day >= begin && day <= end);
    yield* asked.flatMap((day) => dayNumber(day) ?? []);
    return;
  }
  const { periodOf, daysIn, every } = patternOf(rule, start);
  const step = every * Math.max(1, Math.trunc(rule.interval) || 1);
  const last = Math.min(to, dayNumber(rule.until ?? '') ?? to);
  const lastPeriod = periodOf(last);
  const first = periodOf(start);
  // Those before `from` matter only where they are counted.
  const skipped = rule.count ? 0 : Math.floor((periodOf(Math.max(from, start)) - first) / step);
  let left = rule.count ?? Number.POSITIVE_INFINITY;
  for (let period = first + skipped * step; period <= lastPeriod && left > 0; period += step) {
    for (const day of daysIn(period)) {
      if (day < start || day > last || left === 0) continue;
      left -= 1;
      if (day >= from) yield day;
    }
  }
}

/** What a rule counts in (days, weeks or months), and the days that it names in one of them. */
interface Pattern {
  periodOf: (day: number) => number;
  daysIn: (period: number) => number[];
  every: number;
}

function patternOf(rule: EventRecurrence, start: number): Pattern {
  if (rule.type === 'daily') return { periodOf: (day) => day, daysIn: (day) => [day], every: 1 };
  if (rule.type === 'weekly') {
    const weekStart = rule.week_start ?? 0;
    const intoWeek = (weekday: number) => modulo(weekday - weekStart, 7);
    const places = rule.byweekday.map(intoWeek).sort((a, b) => a - b);
    return {
      periodOf: (day) => Math.floor((day - weekStart + MONDAY_TO_EPOCH) / 7),
      daysIn: (week) => places.map((place) => week * 7 + weekStart - MONDAY_TO_EPOCH + place),
      every: 1,
    };
  }
  const isByWeekday = rule.type === 'monthly' && rule.monthly_mode === 'dow';
  const dayOfMonth = dayAt(start).slice(8);
  return {
    periodOf: monthOf,
    // A month without that day is left out.
    daysIn: (month) =>
      [
        isByWeekday
          ? weekdayIn(month, rule.monthly_ordinal, rule.monthly_weekday)
          : dayNumber(`${textOfMonth(month)}-${dayOfMonth}`),
      ].filter((day) => day !== null),
    every: rule.type === 'yearly' ? 12 : 1,
  };
}

/** Such as the second Tuesday of a month. */
function weekdayIn(month: number, ordinal: number, weekday: number): number | null {
  const isLast = ordinal < 0;
  const first = firstOf(isLast ? month + 1 : month);
  const day = first + modulo(weekday - weekdayOf(first), 7) + 7 * (isLast ? ordinal : ordinal - 1);
  return monthOf(day) === month ? day : null;
}

/** How a rule by weekday names a day. What was the last one of the month stays so where it can. */
function weekdayOfMonth(day: number, before: number) {
  const ordinal = Math.floor((day - firstOf(monthOf(day))) / 7) + 1;
  const isLast = monthOf(day + 7) !== monthOf(day) && (before < 0 || ordinal > 4);
  return { monthly_ordinal: isLast ? -1 : ordinal, monthly_weekday: weekdayOf(day) };
}

function beginningOn<Event extends RepeatingEvent>(event: Event, day: string): Event {
  const moved = { ...event, start_date: day };
  return event.end_date ? { ...moved, end_date: addDays(day, nightsOf(event)) } : moved;
}

export const nightsOf = ({
  start_date,
  end_date,
}: Pick<RepeatingEvent, 'start_date' | 'end_date'>): number =>
  end_date && end_date > start_date ? (daysBetween(start_date, end_date) ?? 0) : 0;

/** The first day that is counted, 1 January 1970, was a Thursday. */
const MONDAY_TO_EPOCH = 3;
const modulo = (value: number, by: number) => ((value % by) + by) % by;
const weekdayOf = (day: number) => modulo(day + MONDAY_TO_EPOCH, 7);

/** Months since the year 0. */
function monthOf(day: number): number {
  const [year = 0, month = 1] = dayAt(day).split('-').map(Number);
  return year * 12 + month - 1;
}

const textOfMonth = (month: number) =>
  `${String(Math.floor(month / 12)).padStart(4, '0')}-${dosCifras((month % 12) + 1)}`;

const firstOf = (month: number): number => dayNumber(`${textOfMonth(month)}-01`) ?? LAST_DAY;
