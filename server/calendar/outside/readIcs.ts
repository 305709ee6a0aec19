/*
 * Turns the text of a calendar file into a name, a colour and a flat list of events. The text is
 * mended and parsed, then events are grouped by UID, so that the master is read first and the
 * changed days against it. A series comes out as a rule where a single one says it exactly, and
 * otherwise with its days listed. An event that fails is logged and left out, while text without a
 * calendar fails as a whole.
 */
import { createHash } from 'node:crypto';
import ICAL from 'ical.js';
import type { EventAttendee } from '../../../src/records/calendar/event';
import type { EventRecurrence } from '../../../src/records/calendar/series';
import { inSeriesZone, timeOf, timesOf, type ZoneNames, zonesOf } from './icsTimes';
import type { RemoteEvent, RemoteTime } from './remote';
import { daysOfRule, recurrenceOf } from './rules';
import { withoutTags } from './withoutTags';

export interface IcsFile {
  /** What its one event is called there; in a feed each has its own name. */
  id?: string;
  etag?: string;
  text: string;
}

export interface IcsReader {
  /** Whose calendar it is here. */
  person: string;
  /** Of times whose clocks nobody names. */
  zone: string;
  /** How organisers and guests write the person whose calendar it is. */
  addresses: string[];
}

export interface IcsContent {
  name: string | null;
  /**
   * Six hex digits after the hash: #FF0000FF gives #FF0000, and a colour given by name gives null.
   */
  color: string | null;
  events: RemoteEvent[];
}

/** Takes as long as the file wants: only for a process of its own. */
export function readIcs(file: IcsFile, reader: IcsReader): IcsContent {
  const parsed = ICAL.parse(mended(file.text)) as unknown[];
  // Several calendars in one text come as a list of components; a single one comes as itself, with
  // its name as first item.
  const roots = (Array.isArray(parsed[0]) ? parsed : [parsed]) as unknown[][];
  const calendars = roots.map((root) => new ICAL.Component(root));
  const [first] = calendars;
  const named = (name: string) => first?.getFirstPropertyValue(name)?.toString().trim() || null;
  return {
    name: named('x-wr-calname') ?? named('name'),
    color:
      /^#[\da-f]{6}/i.exec(named('x-apple-calendar-color') ?? named('color') ?? '')?.[0] ?? null,
    events: calendars.flatMap((calendar) => eventsOf(calendar, file, reader)),
  };
}

/** Byte order marks, and lines of a text that nobody has folded. */
function mended(text: string): string {
  const start = text.search(/BEGIN:VCALENDAR/i);
  if (start < 0) throw new Error('Not a calendar');
  // A break before a line that is neither indented nor begins like a property becomes an escaped
  // one, so DESCRIPTION:uno followed by dos is one description of two lines. Indented lines are
  // proper folds, left to the parser.
  return text
    .slice(start)
    .replace(/(?:\r?\n)+(?![ \t]|[\w-]+[;:]|$)/g, '\\n')
    .replace(/(?:\r?\n){2,}/g, '\r\n');
}

function eventsOf(calendar: ICAL.Component, file: IcsFile, reader: IcsReader): RemoteEvent[] {
  const zoneNamed = zonesOf(calendar);
  const general = calendar.getFirstPropertyValue('x-wr-timezone')?.toString();
  // A general zone that can't be resolved gives way to the reader's.
  const zone = (general && zoneNamed(general)) || reader.zone;
  const bySeries = new Map<string, ICAL.Component[]>();
  for (const event of calendar.getAllSubcomponents('vevent')) {
    const uid = String(event.getFirstPropertyValue('uid') ?? '') || unnamed(event);
    bySeries.set(uid, [...(bySeries.get(uid) ?? []), event]);
  }
  return [...bySeries].flatMap(([uid, events]) => {
    const id = file.id ?? uid;
    // Of several masters with the same UID the last one counts.
    const master = events.findLast((event) => !event.hasProperty('recurrence-id'));
    const changed = events.filter((event) => event.hasProperty('recurrence-id'));
    const read = (event: ICAL.Component, series: RemoteTime | null) =>
      eventFrom(event, { id, etag: file.etag ?? null, series, zone, zoneNamed, reader });
    // Null without a master, or with one that can't be read; the changed days are then read as
    // events of their own.
    const whole = master && attempt(() => read(master, null));
    return [
      ...(whole ? [whole] : []),
      // Some are invitations to a single day of a series that somebody else has.
      ...changed.flatMap((event) => attempt(() => read(event, whole ?? null)) ?? []),
    ];
  });
}

/** What tells an event that has no name from others, each time that the file is read. */
function unnamed(event: ICAL.Component): string {
  // The lines include their parameters, such as the zone. Events alike in start and summary share
  // a key, and a new summary makes a new one.
  const lines = ['dtstart', 'summary'].map((name) => event.getFirstProperty(name)?.toICALString());
  return createHash('sha256').update(lines.join('\n')).digest('base64url');
}

/** One event that can't be read takes no others along. */
function attempt<Result>(read: () => Result): Result | null {
  try {
    return read();
  } catch (error) {
    console.error('[calendars] an event:', error instanceof Error ? error.message : error);
    return null;
  }
}

interface Around {
  id: string;
  etag: string | null;
  series: RemoteTime | null;
  zone: string;
  zoneNamed: ZoneNames;
  reader: IcsReader;
}

function eventFrom(event: ICAL.Component, around: Around): RemoteEvent {
  const { id, etag, series, zone, zoneNamed, reader } = around;
  const time = timeOf(event, zoneNamed, zone);
  const textOf = (name: string) => event.getFirstPropertyValue(name)?.toString() ?? '';
  const changed = event.getFirstProperty('recurrence-id');
  const [named] = changed ? timesOf(changed, zoneNamed) : [];
  // The day is the one in the zone of the series: 23:30 UTC on the 8th is already the 9th in
  // Madrid. Without a series the event's own zone decides.
  const day = named && inSeriesZone(named, (series ?? time).time_zone).day;
  const address = textOf('conference') || textOf('x-google-conference');
  return {
    ...time,
    id: day ? repetitionId(id, day) : id,
    etag,
    series: day && series ? id : null,
    repetition: day && series ? day : null,
    title: textOf('summary'),
    description: descriptionOf(event),
    ...(day ? { recurrence: null, rule: null } : seriesFrom(event, time, zoneNamed)),
    attendees: guestsOf(event),
    organizer: organizerOf(event, reader.addresses),
    conference: /^https?:/.test(address) ? { join_url: address } : null,
    cancelled: textOf('status').toUpperCase() === 'CANCELLED',
  };
}

export const descriptionOf = (event: ICAL.Component): string | null =>
  withoutTags(event.getFirstPropertyValue('description')?.toString() ?? '') || null;

/**
 * Also names a day whose series isn't in the file, as in d#2027-03-08, so invitations to different
 * days stay apart.
 */
export const repetitionId = (series: string, day: string): string => `${series}#${day}`;

function seriesFrom(
  event: ICAL.Component,
  start: RemoteTime,
  zoneNamed: ZoneNames,
): Pick<RemoteEvent, 'recurrence' | 'rule'> {
  const daysIn = (name: string) =>
    event
      .getAllProperties(name)
      .flatMap((property) => timesOf(property, zoneNamed))
      .map((time) => inSeriesZone(time, start.time_zone).day);
  const more = event.getAllProperties('rdate');
  const lines = [...event.getAllProperties('rrule'), ...more].map((line) => line.toICALString());
  const recurrence = recurrenceFrom(lines, start, more.length > 0 ? daysIn('rdate') : []);
  if (!recurrence) return { recurrence: null, rule: null };
  return { recurrence: { ...recurrence, exdates: daysIn('exdate') }, rule: lines.join('\n') };
}

/** The days that the lines of a series name, as a rule where there is one that does. */
export function recurrenceFrom(
  lines: readonly string[],
  start: RemoteTime,
  added: readonly string[],
): EventRecurrence | null {
  const rules = lines.filter((line) => /^RRULE/i.test(line));
  const read = rules.map((rule) => recurrenceOf(rule, start));
  // One rule that can't be read drops the whole recurrence, added dates included, and leaves a
  // single event.
  if (read.includes(null) || (rules.length === 0 && added.length === 0)) return null;
  const [only] = read;
  if (only?.isExact && read.length === 1 && added.length === 0) return only.recurrence;
  const named = rules.flatMap((rule) => daysOfRule(rule, start));
  // The start counts even if no rule names it. The set drops days that come twice, and dates
  // written year first sort correctly as text.
  const listed = [...new Set([start.start_date, ...named, ...added])].sort();
  // A count has already gone into the listed days, and the start can come on top: three weekend
  // days from Monday the 1st make four.
  return { ...(only?.recurrence ?? UNRULED), count: null, listed };
}

const UNRULED: EventRecurrence = {
  type: 'daily',
  interval: 1,
  byweekday: [],
  monthly_mode: 'dom',
  monthly_ordinal: 1,
  monthly_weekday: 0,
  count: null,
  until: null,
  exdates: [],
};

/**
 * Other answers, such as needs-action, become null.
 */
const STATES = new Set(['accepted', 'declined', 'tentative']);

export function guestsOf(event: ICAL.Component): EventAttendee[] | null {
  const guests = event.getAllProperties('attendee').map((guest) => {
    const status = String(guest.getFirstParameter('partstat') ?? '').toLowerCase();
    const email = emailOf(guest);
    const name = guest.getFirstParameter('cn') || email;
    return { name, email, status: STATES.has(status) ? status : null };
  });
  return guests.length > 0 ? guests : null;
}

function organizerOf(event: ICAL.Component, addresses: string[]): RemoteEvent['organizer'] {
  const organizer = event.getFirstProperty('organizer');
  if (!organizer) return null;
  const email = emailOf(organizer);
  // An EMAIL parameter can differ from the organiser's address, so both are compared, the address
  // in full with its mailto: if it has one.
  const names = [email, String(organizer.getFirstValue())].map((name) => name.toLowerCase());
  const self = addresses.some((address) => names.includes(address.toLowerCase()));
  return { self, name: organizer.getFirstParameter('cn') || email, email };
}

/**
 * The parameter goes first because the value need not be a mail address.
 */
export const emailOf = (person: ICAL.Property): string =>
  (person.getFirstParameter('email') || String(person.getFirstValue())).replace(/^mailto:/i, '');
