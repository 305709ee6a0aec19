import rrule, { type Options } from 'rrule';
import type { EventRecurrence } from '../../../src/records/calendar/series';
import { localTimeAt, momentOf } from '../../../src/records/calendar/zones';
import { addDays, weekdayOf } from '../../../src/records/days';
import type { RemoteTime } from './remote';

type Start = Pick<RemoteTime, 'start_date' | 'start_time' | 'time_zone'>;

const WEEKDAYS = ['MO', 'TU', 'WE', 'TH', 'FR', 'SA', 'SU'];
const TYPES: Record<string, EventRecurrence['type']> = {
  DAILY: 'daily',
  WEEKLY: 'weekly',
  MONTHLY: 'monthly',
  YEARLY: 'yearly',
};
const FREQUENCIES = { daily: 'DAILY', weekly: 'WEEKLY', monthly: 'MONTHLY', yearly: 'YEARLY' };

/** An RRULE as events have it here; `isExact` where that names the same days. Null for what repeats by the hour. */
export function recurrenceOf(
  rule: string,
  start: Start,
): { recurrence: EventRecurrence; isExact: boolean } | null {
  const parts = new Map(
    rule
      .replace(/^RRULE:/i, '')
      .toUpperCase()
      .split(';')
      .map((part) => part.split('=') as [string, string]),
  );
  const take = (name: string) => {
    const value = parts.get(name);
    parts.delete(name);
    return value || undefined;
  };
  const type = TYPES[take('FREQ') ?? ''];
  if (!type) return null;
  const { start_date } = start;
  const weekday = weekdayOf(start_date);
  const recurrence: EventRecurrence = {
    type,
    interval: Number(take('INTERVAL') ?? 1),
    byweekday: [],
    monthly_mode: 'dom',
    monthly_ordinal: 1,
    monthly_weekday: 0,
    count: Number(take('COUNT')) || null,
    until: lastDay(take('UNTIL'), start),
    exdates: [],
  };
  const weekStart = WEEKDAYS.indexOf(take('WKST') ?? 'MO');
  if (weekStart > 0) recurrence.week_start = weekStart;

  const days = take('BYDAY')?.split(',');
  if (type === 'weekly') {
    recurrence.byweekday = days
      ? days.map((day) => WEEKDAYS.indexOf(day)).sort((a, b) => a - b)
      : [weekday];
  } else if (type === 'monthly' && days?.length === 1) {
    const [, ordinal, day = ''] = /^([+-]?\d+)?(\w\w)$/.exec(days[0] ?? '') ?? [];
    recurrence.monthly_mode = 'dow';
    recurrence.monthly_ordinal = Number(ordinal ?? take('BYSETPOS') ?? 0);
    recurrence.monthly_weekday = WEEKDAYS.indexOf(day);
  } else if (days) parts.set('BYDAY', '');
  // What only says again when it begins says nothing.
  const [, month, dayOfMonth] = start_date.split('-').map(Number);
  if (type === 'yearly' && Number(parts.get('BYMONTH')) === month) parts.delete('BYMONTH');
  if (type !== 'weekly' && type !== 'daily' && Number(parts.get('BYMONTHDAY')) === dayOfMonth) {
    parts.delete('BYMONTHDAY');
  }

  const { monthly_mode: mode, monthly_ordinal: ordinal } = recurrence;
  const isKnown =
    parts.size === 0 &&
    !recurrence.byweekday.includes(-1) &&
    (mode === 'dom' || [-1, 1, 2, 3, 4].includes(ordinal));
  if (isKnown) return { recurrence, isExact: true };
  const near = { byweekday: [weekday], monthly_mode: 'dom', monthly_ordinal: 1 } as const;
  return { recurrence: { ...recurrence, ...near, byweekday: [weekday] }, isExact: false };
}

/** The last day on which a repetition may begin, in the series' own zone. */
function lastDay(until: string | undefined, { start_time, time_zone }: Start): string | null {
  const [, year, month, day, time] =
    /^(\d{4})(\d\d)(\d\d)(?:T(\d{4})\d\d)?/.exec(until ?? '') ?? [];
  if (!year) return null;
  const written = `${year}-${month}-${day}`;
  if (!time || !start_time || !time_zone) return written;
  const clock = `${time.slice(0, 2)}:${time.slice(2)}`;
  const local = until?.endsWith('Z')
    ? localTimeAt(Date.parse(`${written}T${clock}Z`), time_zone)
    : { day: written, time: clock };
  return local.time < start_time ? addDays(local.day, -1) : local.day;
}

const YEARS_BACK = 2;
const YEARS_AHEAD = 6;
const MOST_DAYS = 3000;

/** The days that a rule names around now. Some rules take for ever: only for a process of its own. */
export function daysOfRule(rule: string, { start_date, ...start }: Start): string[] {
  const { RRule } = rrule;
  const options = RRule.parseString(rule.replace(/^RRULE:/i, ''));
  if (!isPossible(options)) return [];
  const until = lastDay(/UNTIL=([\dTZ]+)/i.exec(rule)?.[1], { start_date, ...start });
  // As if days were those of UTC: no zone has a say in which they are.
  const series = new RRule({
    ...options,
    dtstart: new Date(`${start_date}T00:00Z`),
    until: until ? new Date(`${until}T00:00Z`) : null,
  });
  const year = new Date().getUTCFullYear();
  const first = new Date(Date.UTC(year - YEARS_BACK, 0, 1));
  const last = new Date(Date.UTC(year + YEARS_AHEAD, 0, 1));
  return series
    .between(first, last, true, (_, index) => index < MOST_DAYS)
    .map((day) => day.toISOString().slice(0, 10));
}

/** The 30th of February is looked for until the year 9999. */
function isPossible({ bymonth, bymonthday }: Partial<Options>): boolean {
  const months = [bymonth ?? []].flat();
  const days = [bymonthday ?? []].flat();
  const lengthOf = (month: number) => new Date(Date.UTC(2024, month, 0)).getUTCDate();
  return (
    months.length === 0 ||
    days.length === 0 ||
    months.some((month) => days.some((day) => Math.abs(day) <= lengthOf(month)))
  );
}

/** The RRULE of a series that was made here. */
export function ruleOf(recurrence: EventRecurrence, start: Start): string {
  const { type, interval, count, until, week_start: weekStart } = recurrence;
  const day = (weekday: number) => WEEKDAYS[weekday] ?? '';
  const isByWeekday = type === 'monthly' && recurrence.monthly_mode === 'dow';
  const parts = {
    FREQ: FREQUENCIES[type],
    INTERVAL: interval > 1 && interval,
    WKST: type === 'weekly' && weekStart && day(weekStart),
    BYDAY:
      (type === 'weekly' && recurrence.byweekday.map(day).join(',')) ||
      (isByWeekday && `${recurrence.monthly_ordinal}${day(recurrence.monthly_weekday)}`),
    COUNT: count,
    UNTIL: !count && until && endOfRule(until, start),
  };
  const given = Object.entries(parts).filter(([, value]) => value);
  return `RRULE:${given.map(([name, value]) => `${name}=${value}`).join(';')}`;
}

/** Rules end in the form in which their events begin: with a day, or a moment in UTC. */
function endOfRule(day: string, { time_zone: zone }: Start): string {
  if (!zone) return day.replaceAll('-', '');
  const end = new Date(momentOf({ day, time: '23:59' }, zone)).toISOString();
  return `${end.slice(0, 19).replaceAll(/[-:]/g, '')}Z`;
}

/** The lines of a series that ends with a day, whatever else they say. */
export const endingOn = (lines: string, day: string, start: Start): string =>
  lines
    .split('\n')
    .map((line) =>
      /^RRULE/i.test(line)
        ? `${line.replaceAll(/;?(?:UNTIL|COUNT)=[^;]*/gi, '')};UNTIL=${endOfRule(day, start)}`
        : line,
    )
    .join('\n');
