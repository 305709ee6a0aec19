import ICAL from 'ical.js';
import { findIana } from 'windows-iana';
import { inZone, type LocalTime, localTimeAt, momentOf } from '../../../src/records/calendar/zones';
import { addDays } from '../../../src/records/days';
import { isZone } from '../zones';
import type { RemoteTime } from './remote';
import { wholeDays } from './wholeDays';

/** A day, or a time of the clocks in a zone. */
export interface IcsTime {
  day: string;
  /** Null for whole days. */
  time: string | null;
  /** Null for whole days, and where nobody says which clocks. */
  zone: string | null;
}

/** Which zone a name means; null where nobody knows. */
export type ZoneNames = (name: string) => string | null;

/** All times of a DTSTART, EXDATE, RDATE and their like. */
export function timesOf(property: ICAL.Property, zoneNamed: ZoneNames): IcsTime[] {
  const [, parameters, , ...values] = property.toJSON() as [
    string,
    { tzid?: string },
    ...unknown[],
  ];
  const named = parameters.tzid ? zoneNamed(parameters.tzid) : null;
  return values.map((each) => {
    // A period counts from its beginning.
    const [value] = [each].flat();
    const [, day = '', time = null, utc] =
      /^(\d{4}-\d\d-\d\d)(?:T(\d\d:\d\d):\d\d(Z)?)?/.exec(String(value)) ?? [];
    if (!day) throw new Error(`Not a time: ${value}`);
    return { day, time, zone: time && (utc ? 'UTC' : named) };
  });
}

/** The same by the clocks of a series, which name its repetitions. */
export function inSeriesZone({ day, time, zone }: IcsTime, series: string | null): LocalTime {
  const local = { day, time: time ?? '00:00' };
  return time && zone && series && zone !== series ? inZone(local, zone, series) : local;
}

/** Ends before it begins only where somebody wrote nonsense: then nobody knows its end. */
export function timeOf(event: ICAL.Component, zoneNamed: ZoneNames, otherwise: string): RemoteTime {
  const [start, end] = ['dtstart', 'dtend'].map((name) => {
    const property = event.getFirstProperty(name);
    return property && timesOf(property, zoneNamed)[0];
  });
  if (!start) throw new Error('An event without a beginning');
  const length = event.getFirstPropertyValue('duration') as ICAL.Duration | null;
  const { day: start_date, time: start_time } = start;
  if (start_time === null) {
    const days = Math.ceil((length?.toSeconds() ?? 0) / 86_400);
    return wholeDays(start_date, end?.day ?? addDays(start_date, days));
  }
  const time_zone = start.zone ?? otherwise;
  const begins = momentOf({ day: start_date, time: start_time }, time_zone);
  const given = end && inSeriesZone({ ...end, zone: end.zone ?? time_zone }, time_zone);
  const reckoned = length && localTimeAt(begins + length.toSeconds() * 1000, time_zone);
  const ends = given ?? reckoned;
  const isKnown = ends && `${ends.day} ${ends.time}` >= `${start_date} ${start_time}`;
  return {
    start_date,
    all_day: false,
    start_time,
    time_zone,
    end_date: isKnown ? ends.day : start_date,
    end_time: isKnown ? ends.time : null,
  };
}

/** Names of zones as programs write them: as they should be, with a prefix, as Windows calls them, or made up. */
export function zonesOf(calendar: ICAL.Component): ZoneNames {
  const found = new Map<string, string | null>();
  return (name) => {
    const known = found.get(name);
    if (known !== undefined) return known;
    const candidates = [name, name.split('/').slice(-2).join('/'), findIana(name)[0] ?? ''];
    const described = () => zoneLike(definitionIn(calendar, name));
    // "IST" is in India, Israel or Ireland. Of names that mean one place the clocks are known better than to the file.
    const isShort = /^[A-Z]{2,5}$/.test(name);
    const zone = (isShort && described()) || (candidates.find(isZone) ?? described());
    found.set(name, zone);
    return zone;
  };
}

const definitionIn = (calendar: ICAL.Component, name: string) =>
  calendar
    .getAllSubcomponents('vtimezone')
    .find((each) => each.getFirstPropertyValue('tzid') === name);

const YEAR = new Date().getUTCFullYear();
const DAYS = Array.from(
  { length: 12 },
  (_, month) => `${YEAR}-${String(month + 1).padStart(2, '0')}-15`,
);

let clocks: { zone: string; noons: number[] }[] | undefined;

/** When it is noon on a day of each month. */
const clocksOfZones = () => {
  clocks ??= ['UTC', ...Intl.supportedValuesOf('timeZone')].map((zone) => {
    return { zone, noons: DAYS.map((day) => momentOf({ day, time: '12:00' }, zone)) };
  });
  return clocks;
};

/**
 * The one whose clocks show what the file describes, in as many months of this year as there is any: files bring
 * rules along that have changed since, or begin with the one year that they are about.
 */
function zoneLike(definition: ICAL.Component | undefined): string | null {
  if (!definition) return null;
  const described = new ICAL.Timezone(definition);
  const noons = DAYS.map((day) => {
    const noon = new Date(`${day}T12:00Z`);
    return noon.getTime() - described.utcOffset(ICAL.Time.fromJSDate(noon, true)) * 1000;
  });
  let most = 0;
  let found: string | null = null;
  for (const { zone, noons: known } of clocksOfZones()) {
    const alike = known.filter((noon, month) => noon === noons[month]).length;
    if (alike > most) [most, found] = [alike, zone];
  }
  return found;
}
