import ICAL from 'ical.js';
import { tzlib_get_ical_block as definitionOf } from 'timezones-ical-library';
import type { EventAttendee } from '../../../src/records/calendar/event';
import { addDays, daysBetween } from '../../../src/records/days';
import { inSeriesZone, timesOf, zonesOf } from './icsTimes';
import { descriptionOf, emailOf, guestsOf } from './readIcs';
import type { Repetition, WrittenFields, WrittenTime } from './remote';
import { unitedWith } from './united';

const PRODUCT = '-//Quorvanelle//ES';

/** The text of a new event. `address` is whoever invites. */
export function newIcs(uid: string, fields: WrittenFields, address: string): string {
  const calendar = emptyCalendar();
  const event = new ICAL.Component('vevent', calendar);
  calendar.addSubcomponent(event);
  event.updatePropertyWithValue('uid', uid);
  write(calendar, event, fields, address);
  return calendar.toString();
}

export function emptyCalendar(): ICAL.Component {
  const calendar = new ICAL.Component('vcalendar');
  calendar.updatePropertyWithValue('version', '2.0');
  calendar.updatePropertyWithValue('prodid', PRODUCT);
  return calendar;
}

/** The same text, other than in what changes. `day` names a changed repetition; null is all the rest. */
export function changedIcs(
  text: string,
  day: string | null,
  fields: WrittenFields,
  address: string,
): string {
  const calendar = new ICAL.Component(ICAL.parse(text) as unknown[]);
  const event = eventNamed(calendar, day);
  if (fields.when && day === null) moveRepetitions(calendar, event, fields.when);
  const description = descriptionOf(event);
  write(calendar, event, unitedWith({ description, attendees: guestsOf(event) }, fields), address);
  return calendar.toString();
}

/** The same series, one day of which doesn't take place. */
export function icsLeavingOut(text: string, { day, start_time, time_zone }: Repetition): string {
  const calendar = new ICAL.Component(ICAL.parse(text) as unknown[]);
  eventNamed(calendar, null).addProperty(timeProperty('exdate', day, start_time, { time_zone }));
  return calendar.toString();
}

/** Null where nothing is left. */
export function icsWithout(text: string, day: string): string | null {
  const calendar = new ICAL.Component(ICAL.parse(text) as unknown[]);
  const event = eventNamed(calendar, day);
  const master = calendar.getAllSubcomponents('vevent').find((each) => !isChanged(each));
  const named = event.getFirstProperty('recurrence-id');
  if (master && named) {
    const [, ...time] = named.toJSON() as unknown[];
    master.addProperty(new ICAL.Property(['exdate', ...time]));
  }
  calendar.removeSubcomponent(event);
  return calendar.getFirstSubcomponent('vevent') ? calendar.toString() : null;
}

/** Says no for the person whose addresses these are. */
export function declinedIcs(text: string, addresses: readonly string[]): string {
  const calendar = new ICAL.Component(ICAL.parse(text) as unknown[]);
  const own = new Set(addresses.map((address) => address.toLowerCase()));
  for (const event of calendar.getAllSubcomponents('vevent')) {
    for (const guest of event.getAllProperties('attendee')) {
      const names = [emailOf(guest), String(guest.getFirstValue())];
      if (names.some((name) => own.has(name.toLowerCase()))) {
        guest.setParameter('partstat', 'DECLINED');
        guest.removeParameter('rsvp');
      }
    }
  }
  return calendar.toString();
}

const isChanged = (event: ICAL.Component) => event.hasProperty('recurrence-id');

function eventNamed(calendar: ICAL.Component, day: string | null): ICAL.Component {
  const events = calendar.getAllSubcomponents('vevent');
  const master = events.find((each) => !isChanged(each));
  const zoneNamed = zonesOf(calendar);
  const start = master?.getFirstProperty('dtstart');
  const zone = (start && timesOf(start, zoneNamed)[0]?.zone) ?? null;
  const found = events.find((event) => {
    const named = event.getFirstProperty('recurrence-id');
    const [time] = named ? timesOf(named, zoneNamed) : [];
    return day === null ? !named : time && inSeriesZone(time, zone ?? time.zone).day === day;
  });
  if (!found) throw new Error('An event without its text');
  return found;
}

/** Changed repetitions go by the day and hour that they would have had: those move along. */
function moveRepetitions(calendar: ICAL.Component, master: ICAL.Component, when: WrittenTime) {
  const zoneNamed = zonesOf(calendar);
  const begins = master.getFirstProperty('dtstart');
  const [before] = begins ? timesOf(begins, zoneNamed) : [];
  if (!before) return;
  const days = daysBetween(before.day, when.start_date) ?? 0;
  for (const event of calendar.getAllSubcomponents('vevent').filter(isChanged)) {
    const named = event.getFirstProperty('recurrence-id');
    const [time] = named ? timesOf(named, zoneNamed) : [];
    if (!time) continue;
    const { day } = inSeriesZone(time, before.zone);
    event.removeAllProperties('recurrence-id');
    event.addProperty(timeProperty('recurrence-id', addDays(day, days), when.start_time, when));
  }
}

function write(
  calendar: ICAL.Component,
  event: ICAL.Component,
  { title, description, attendees, when }: WrittenFields,
  address: string,
): void {
  if (title !== undefined) event.updatePropertyWithValue('summary', title);
  if (description !== undefined) {
    event.removeAllProperties('description');
    // The same text with its looks, for programs that show those.
    event.removeAllProperties('x-alt-desc');
    if (description) event.addPropertyWithValue('description', description);
  }
  if (attendees !== undefined) writeGuests(event, attendees ?? [], address);
  if (when) writeTime(calendar, event, when);
  const now = ICAL.Time.fromJSDate(new Date(), true);
  event.updatePropertyWithValue('dtstamp', now);
  event.updatePropertyWithValue('last-modified', now);
  const sequence = Number(event.getFirstPropertyValue('sequence') ?? -1);
  event.updatePropertyWithValue('sequence', sequence + 1);
}

function writeGuests(event: ICAL.Component, guests: readonly EventAttendee[], address: string) {
  const before = event.getAllProperties('attendee');
  event.removeAllProperties('attendee');
  for (const { name, email } of guests) {
    const known = before.find((guest) => emailOf(guest).toLowerCase() === email.toLowerCase());
    const parameters = { cn: name || email, partstat: 'NEEDS-ACTION', rsvp: 'TRUE' };
    const guest = new ICAL.Property(['attendee', parameters, 'cal-address', `mailto:${email}`]);
    event.addProperty(known ?? guest);
  }
  if (guests.length === 0) event.removeAllProperties('organizer');
  else if (!event.hasProperty('organizer')) {
    event.addProperty(new ICAL.Property(['organizer', {}, 'cal-address', `mailto:${address}`]));
  }
}

function writeTime(calendar: ICAL.Component, event: ICAL.Component, when: WrittenTime): void {
  for (const name of ['dtstart', 'dtend', 'duration', 'rrule', 'rdate', 'exdate']) {
    event.removeAllProperties(name);
  }
  // Whole days end with the first day that is free again.
  const last = when.all_day ? addDays(when.end_date, 1) : when.end_date;
  const ends = when.all_day ? null : (when.end_time ?? when.start_time);
  event.addProperty(timeProperty('dtstart', when.start_date, when.start_time, when));
  event.addProperty(timeProperty('dtend', last, ends, when));
  for (const line of when.rule?.split('\n') ?? []) {
    event.addProperty(ICAL.Property.fromString(line));
  }
  for (const day of when.exdates) {
    event.addProperty(timeProperty('exdate', day, when.start_time, when));
  }
  if (when.time_zone) describeZone(calendar, when.time_zone);
}

function timeProperty(
  name: string,
  day: string,
  time: string | null,
  { time_zone: zone }: Pick<WrittenTime, 'time_zone'>,
): ICAL.Property {
  if (time === null) return new ICAL.Property([name, {}, 'date', day]);
  const isUtc = zone === 'UTC';
  const value = `${day}T${time}:00${isUtc ? 'Z' : ''}`;
  return new ICAL.Property([name, zone && !isUtc ? { tzid: zone } : {}, 'date-time', value]);
}

function describeZone(calendar: ICAL.Component, zone: string): void {
  const isDescribed = calendar
    .getAllSubcomponents('vtimezone')
    .some((each) => each.getFirstPropertyValue('tzid') === zone);
  const [definition] = isDescribed || zone === 'UTC' ? [] : definitionOf(zone);
  if (definition?.startsWith('BEGIN:VTIMEZONE')) {
    calendar.addSubcomponent(new ICAL.Component(ICAL.parse(definition) as unknown[]));
  }
}
