/*
 * Reads and writes calendars through Google's calendar API and translates between its JSON and the
 * shapes of `./remote`. `open` closes over the request function `ask`, the reader and the granted
 * scope, and gives back the object through which calendars are listed, read and changed. Answers
 * are checked against the zod shapes, turned one by one by `eventFrom` and then handed together to
 * `withRecurrences`; what is written goes the other way, through `bodyOf`. Reading changes yields
 * a mark that the next read has to pass in again, and nothing else is remembered between calls.
 */
import { createHash } from 'node:crypto';
import { z } from 'zod';
import { localTimeAt, momentOf } from '../../../src/records/calendar/zones';
import { addDays } from '../../../src/records/days';
import { ToolError } from '../../tools/ask';
import { isZone } from '../zones';
import { type ConsentedCalendars, pagesOf } from './oauth';
import { withRecurrences } from './reading';
import type {
  RemoteChanges,
  RemoteEvent,
  RemoteTime,
  Repetition,
  WrittenFields,
  WrittenTime,
} from './remote';
import { isGuest, isShared, unitedWith } from './united';
import { wholeDays } from './wholeDays';
import { withoutTags } from './withoutTags';

const SCOPES = 'openid email https://www.googleapis.com/auth/calendar';
/**
 * Asked for only on request. Both contain `/auth/contacts`, which is what `open` looks for in the
 * granted scope before it offers a search of contacts.
 */
const CONTACTS = [
  'https://www.googleapis.com/auth/contacts.readonly',
  'https://www.googleapis.com/auth/contacts.other.readonly',
];

/**
 * A whole day comes in `date` and a moment in `dateTime`. `localOf` decides between them, and lets
 * `date` win.
 */
const when = z.object({
  date: z.string().optional(),
  dateTime: z.string().optional(),
  timeZone: z.string().optional(),
});
/** What else is known of them goes back with the list. */
const person = z.looseObject({
  email: z.string().default(''),
  displayName: z.string().optional(),
  self: z.boolean().default(false),
});
/**
 * Little besides the id is required, because a cancelled event may come with hardly more than
 * that. Unknown keys are dropped, except those of guests and organizer, whose shape is a loose
 * one.
 */
const eventShape = z.object({
  id: z.string(),
  etag: z.string().optional(),
  status: z.string().optional(),
  summary: z.string().default(''),
  description: z.string().optional(),
  start: when.optional(),
  end: when.optional(),
  endTimeUnspecified: z.boolean().default(false),
  recurrence: z.array(z.string()).optional(),
  recurringEventId: z.string().optional(),
  originalStartTime: when.optional(),
  attendees: z.array(person.extend({ responseStatus: z.string().optional() })).optional(),
  organizer: person.optional(),
  hangoutLink: z.string().optional(),
  conferenceData: z
    .object({
      entryPoints: z
        .array(z.object({ entryPointType: z.string(), uri: z.string().default('') }))
        .default([]),
      conferenceSolution: z.object({ name: z.string().optional() }).optional(),
    })
    .optional(),
});
type GoogleEvent = z.infer<typeof eventShape>;

const page = z.object({ nextPageToken: z.string().optional() });
const calendarsShape = page.extend({
  items: z
    .array(
      z.object({
        id: z.string(),
        summary: z.string().default(''),
        summaryOverride: z.string().optional(),
        backgroundColor: z.string().optional(),
        accessRole: z.string(),
      }),
    )
    .default([]),
});
const eventsShape = page.extend({
  items: z.array(eventShape).default([]),
  timeZone: z.string().optional(),
  nextSyncToken: z.string().optional(),
});
const contactsShape = z.object({
  results: z
    .array(
      z.object({
        person: z.object({
          names: z.array(z.object({ displayName: z.string().optional() })).default([]),
          emailAddresses: z.array(z.object({ value: z.string() })).default([]),
        }),
      }),
    )
    .default([]),
});
const nothing = z.unknown();

export const google: ConsentedCalendars = {
  name: 'Google Calendar',
  // An empty string counts as missing, too: there is a client only with both values.
  client: ({ googleClientId: id, googleClientSecret: secret }) =>
    id && secret ? { id, secret } : null,
  consentUrl(settings, { state, returnTo, contacts, loginHint }) {
    const query = new URLSearchParams({
      client_id: settings.googleClientId ?? '',
      response_type: 'code',
      state,
      redirect_uri: returnTo,
      scope: [SCOPES, ...(contacts ? CONTACTS : [])].join(' '),
      // Without both there is nothing to renew the tokens with.
      access_type: 'offline',
      prompt: 'consent',
      include_granted_scopes: 'true',
      ...(loginHint && { login_hint: loginHint }),
    });
    return `${settings.googleConsentUrl}/o/oauth2/v2/auth?${query}`;
  },
  tokenUrl: (settings) => `${settings.googleTokenUrl}/token`,
  async whoAmI({ googleUrl }, ask) {
    const shape = z.object({ id: z.string(), email: z.string() });
    return ask(shape, 'GET', `${googleUrl}/oauth2/v2/userinfo`);
  },

  // Without the scope for contacts the result has no `contacts` method at all, instead of one that
  // fails when called.
  open({ googleUrl, googleContactsUrl }, ask, reader, { scope = '' }) {
    const base = `${googleUrl}/calendar/v3`;
    // Ids of calendars may contain `@` or `#`, and an unescaped `#` would cut off the rest of the
    // path.
    const eventsOf = (calendar: string) =>
      `${base}/calendars/${encodeURIComponent(calendar)}/events`;
    const eventAt = (calendar: string, id: string) =>
      `${eventsOf(calendar)}/${encodeURIComponent(id)}`;
    // Guests hear of it, and calls are made along with their event.
    const TOLD = 'sendUpdates=all&conferenceDataVersion=1';
    // `zone` is that of the calendar, for times that name none of their own. Where it is missing
    // or unknown the reader's zone is used.
    const read = (events: GoogleEvent[], zone?: string) =>
      withRecurrences(
        events.map((event) => eventFrom(event, zone && isZone(zone) ? zone : reader.zone)),
        reader,
      );

    // Without a mark this reads the whole calendar, with one only what changed since. Nothing is
    // given back before the last page is through, so a failure halfway leaves no partial result
    // and no new mark.
    async function changesSince(calendar: string, mark: string | null): Promise<RemoteChanges> {
      const query = new URLSearchParams({ maxResults: '2500', ...(mark && { syncToken: mark }) });
      const first = `${eventsOf(calendar)}?${query}`;
      // Later pages repeat the first query, sync token included, and add the token of the page.
      const next = ({ nextPageToken: token }: z.infer<typeof page>) =>
        token && `${first}&pageToken=${encodeURIComponent(token)}`;
      const changes: RemoteChanges = {
        events: [],
        gone: [],
        skipped: [],
        isWhole: !mark,
        mark: null,
      };
      const found: GoogleEvent[] = [];
      let zone: string | undefined;
      for await (const { items, timeZone, nextSyncToken } of pagesOf(
        ask,
        eventsShape,
        first,
        next,
      )) {
        // Events are gathered first and converted after the loop, since the conversion needs the
        // calendar's zone. A page that doesn't name it leaves the one from before.
        found.push(...items);
        zone = timeZone ?? zone;
        // Google gives the sync token with the last page, so the value of that page has to win.
        // Should it be missing, the mark is null and the next read is a whole one.
        changes.mark = nextSyncToken ?? null;
      }
      // A cancelled repetition is told twice: its id goes to `gone`, for a changed version that
      // may be kept already, and its day to `skipped`, so that the series leaves it out. The day
      // is that of the original start, by the clocks of the zone: 2024-03-05T23:30:00Z in
      // Europe/Madrid is 00:30 on the next day, so 2024-03-06 is skipped.
      for (const { id, status, recurringEventId: series, originalStartTime: named } of found) {
        if (status !== 'cancelled') continue;
        changes.gone.push(id);
        if (series && named) {
          changes.skipped?.push({ series, day: localOf(named, zone ?? reader.zone).day });
        }
      }
      // An event without a start can't be put on any day, and is passed over as well.
      const events = found.filter(({ status, start }) => status !== 'cancelled' && start);
      return { ...changes, events: await read(events, zone) };
    }

    // `hasWholeSeries` is false because changed repetitions are listed as events of their own. A
    // series that comes without them says nothing about whether they still exist, so `keepEvents`
    // must not delete them.
    return {
      hasWholeSeries: false,
      async calendars() {
        const first = `${base}/users/me/calendarList?maxResults=250`;
        const next = ({ nextPageToken: token }: z.infer<typeof page>) =>
          token && `${first}&pageToken=${encodeURIComponent(token)}`;
        const calendars = [];
        for await (const { items } of pagesOf(ask, calendarsShape, first, next)) {
          calendars.push(...items);
        }
        // Of some, people only see when somebody is busy.
        const read = calendars.filter(({ accessRole }) => accessRole !== 'freeBusyReader');
        // The name somebody gave the calendar for themselves goes before its own. `isWhole` lets
        // `keepCalendars` delete calendars that aren't named here, which includes one whose access
        // has shrunk to busy times.
        return {
          calendars: read.map(({ id, summary, summaryOverride, backgroundColor, accessRole }) => ({
            external_id: id,
            name: summaryOverride ?? summary,
            color: backgroundColor ?? null,
            can_write: ['owner', 'writer'].includes(accessRole),
          })),
          isWhole: true,
        };
      },
      async changes(calendar, mark) {
        try {
          // The `await` matters: without it a rejection would leave the function past the `catch`,
          // and an expired mark would never lead to a new start.
          return await changesSince(calendar, mark);
        } catch (error) {
          // It has forgotten how far this was.
          if (!(mark && error instanceof ToolError && error.status === 410)) throw error;
          // This answer has `isWhole` set, so that `keepChanges` also removes events whose
          // deletion was missed in between.
          return changesSince(calendar, null);
        }
      },
      writing: {
        // The id is made from the key, so a repeated attempt names the same event and can't add a
        // second one. A hexadecimal digest fits the characters that Google accepts in ids.
        async create(calendar, key, fields) {
          const id = createHash('sha256').update(key).digest('hex');
          const body = { id, ...bodyOf(fields, key) };
          try {
            return await read([
              await ask(eventShape, 'POST', `${eventsOf(calendar)}?${TOLD}`, body),
            ]);
          } catch (error) {
            // The answer to an earlier attempt was lost.
            if (!(error instanceof ToolError && error.status === 409)) throw error;
            // Status 409 says that the id is taken. The event is fetched as it stands, and the
            // fields aren't written again.
            return read([await ask(eventShape, 'GET', eventAt(calendar, id))]);
          }
        },
        // Where `isShared` holds, the event is read first and united with the new fields. A PATCH
        // replaces the list of guests as a whole, so `bodyOf` gets the present guests to send back
        // with all that is known of them.
        async change(calendar, id, fields) {
          const url = `${eventAt(calendar, id)}?${TOLD}`;
          const there = isShared(fields)
            ? await ask(eventShape, 'GET', eventAt(calendar, id))
            : undefined;
          const written = there ? unitedWith(eventFrom(there, reader.zone), fields) : fields;
          // The time makes the key new for each change. Google ignores a conference request whose
          // id it has seen before, so with the event's id alone a call that was removed couldn't
          // be added again.
          const body = bodyOf(written, `${id} ${Date.now()}`, there?.attendees);
          return read([await ask(eventShape, 'PATCH', url, body)]);
        },
        // One repetition is an event with an id of its own, made of the series' id and the
        // original start, so leaving it out is an ordinary removal. It goes through `this`, so it
        // has to be called on the `writing` object.
        leaveOut(calendar, id, repetition) {
          return this.remove(calendar, `${id}_${nameOf(repetition)}`);
        },
        async remove(calendar, id) {
          try {
            await ask(nothing, 'DELETE', `${eventAt(calendar, id)}?sendUpdates=all`);
          } catch (error) {
            // An event that isn't there any more counts as removed, and a second attempt succeeds.
            if (!(error instanceof ToolError && error.trouble === 'no_esta')) throw error;
          }
        },
        // Only the guest marked `self` gets a new answer. The others are sent back as they were,
        // since the list is replaced as a whole.
        async decline(calendar, id) {
          const { attendees = [] } = await ask(eventShape, 'GET', eventAt(calendar, id));
          const answered = attendees.map((guest) =>
            guest.self ? { ...guest, responseStatus: 'declined' } : guest,
          );
          const url = `${eventAt(calendar, id)}?sendUpdates=all`;
          return read([await ask(eventShape, 'PATCH', url, { attendees: answered })]);
        },
      },
      ...(scope.includes('/auth/contacts') && {
        // Both lists are asked at the same time, and if one request fails the search fails.
        // Somebody with two addresses gives two entries, somebody without any gives none; where a
        // name is missing the address stands in.
        async contacts(query: string) {
          const asked = `query=${encodeURIComponent(query)}&readMask=names,emailAddresses&pageSize=10`;
          const lists = await Promise.all(
            ['people:searchContacts', 'otherContacts:search'].map((list) =>
              ask(contactsShape, 'GET', `${googleContactsUrl}/v1/${list}?${asked}`),
            ),
          );
          return lists.flatMap(({ results }) =>
            results.flatMap(({ person: { names, emailAddresses } }) =>
              emailAddresses.map(({ value: email }) => ({
                name: names[0]?.displayName ?? email,
                email,
              })),
            ),
          );
        },
      }),
    };
  },
};

/**
 * The offset in `dateTime` fixes the moment, and the zone merely chooses the clocks to show it by:
 * 2024-07-01T09:00:00+02:00 in Europe/London becomes 08:00. A null `time` marks a whole day, and
 * without either value the day is empty.
 */
function localOf({ date, dateTime, timeZone }: z.infer<typeof when>, otherwise: string) {
  const zone = timeZone && isZone(timeZone) ? timeZone : otherwise;
  if (date || !dateTime) return { day: date ?? '', time: null, zone: null };
  return { ...localTimeAt(Date.parse(dateTime), zone), zone };
}

/**
 * An event without an end ends when it starts. For whole days Google names the day after the last
 * one, and it is handed to `wholeDays` like that.
 */
function timeFrom(
  { start = {}, end = start, endTimeUnspecified }: GoogleEvent,
  zone: string,
): RemoteTime {
  const { day: start_date, time: start_time, zone: time_zone } = localOf(start, zone);
  if (start_time === null) return wholeDays(start_date, end.date ?? start_date);
  // There is room for one zone per event, so the end is told by the clocks of the start: from
  // Madrid to an arrival at 12:00 in London, it ends at 13:00.
  const ends = localOf({ ...end, timeZone: time_zone ?? undefined }, zone);
  const end_time = endTimeUnspecified ? null : ends.time;
  return { start_date, end_date: ends.day, all_day: false, start_time, end_time, time_zone };
}

/**
 * `recurrence` stays null here and the raw lines go into `rule`, for `withRecurrences` to work on.
 * `repetition` is the day on which the series had it, even if it was moved. No answer yet is
 * `needsAction` at Google and null here, and `bodyOf` turns it back.
 */
function eventFrom(event: GoogleEvent, zone: string): RemoteEvent {
  const { recurringEventId: series = null, originalStartTime: named, organizer } = event;
  const { description = '', attendees, conferenceData } = event;
  // Without a direct link the first entry point for video counts. A conference that can only be
  // phoned gives none.
  const address =
    event.hangoutLink ??
    conferenceData?.entryPoints.find(({ entryPointType }) => entryPointType === 'video')?.uri;
  const label = conferenceData?.conferenceSolution?.name;
  return {
    ...timeFrom(event, zone),
    id: event.id,
    etag: event.etag ?? null,
    series,
    repetition: series && named ? localOf(named, zone).day : null,
    title: event.summary,
    description: withoutTags(description) || null,
    recurrence: null,
    rule: event.recurrence?.join('\n') ?? null,
    attendees:
      attendees?.map(({ email, displayName, responseStatus = 'needsAction' }) => ({
        name: displayName ?? email,
        email,
        status: responseStatus === 'needsAction' ? null : responseStatus,
      })) ?? null,
    organizer: organizer
      ? {
          self: organizer.self,
          name: organizer.displayName ?? organizer.email,
          email: organizer.email,
        }
      : null,
    conference: address ? { join_url: address, ...(label && { label }) } : null,
    cancelled: false,
  };
}

/**
 * A field that is undefined is left out of the body, so a PATCH doesn't touch it, while null
 * empties it: a description becomes an empty text, guests an empty list.
 */
function bodyOf(
  fields: WrittenFields,
  key: string,
  guests: readonly z.infer<typeof person>[] = [],
): object {
  const { title, description, attendees, conference, when: time } = fields;
  // The same key gives the same request id, so a repeated creation asks for the same conference
  // and not for another.
  const requestId = createHash('sha256').update(key).digest('hex').slice(0, 32);
  // Whole days are written with the day after the last: an event until 2024-03-05 ends on
  // 2024-03-06. An unknown end time is written as the start time, because Google wants an end.
  // Without a `rule` in the fields the repetitions stay as they are.
  return {
    ...(title !== undefined && { summary: title }),
    ...(description !== undefined && { description: description ?? '' }),
    ...(attendees !== undefined && {
      attendees: (attendees ?? []).map(
        ({ name, email, status }) =>
          guests.find(isGuest(email)) ?? {
            email,
            displayName: name,
            responseStatus: status ?? 'needsAction',
          },
      ),
    }),
    ...(conference === 'remove' && { conferenceData: null }),
    ...(conference === 'add' && {
      conferenceData: {
        createRequest: { requestId, conferenceSolutionKey: { type: 'hangoutsMeet' } },
      },
    }),
    ...(time && {
      start: whenOf(time, time.start_date, time.start_time),
      end: whenOf(
        time,
        time.all_day ? addDays(time.end_date, 1) : time.end_date,
        time.end_time ?? time.start_time,
      ),
      ...(time.rule !== undefined && { recurrence: linesOf(time) }),
    }),
  };
}

/** The other kind is taken away: an event may become one of whole days. */
const whenOf = ({ time_zone: timeZone }: WrittenTime, day: string, time: string | null) =>
  time === null
    ? { date: day, dateTime: null, timeZone: null }
    : { date: null, dateTime: `${day}T${time}:00`, timeZone };

/**
 * `exdates` is the full list, so EXDATE lines within the rule are replaced by it. With times, an
 * exception has to name the exact start to match: 2024-03-05 at 09:30 in Madrid becomes
 * `EXDATE;TZID=Europe/Madrid:20240305T093000`. Without a rule the list is empty, which ends the
 * repetition.
 */
const linesOf = ({ rule, exdates, start_time: time, time_zone: zone }: WrittenTime): string[] => {
  const inFigures = (day: string) => day.replaceAll('-', '');
  const left = exdates.map((day) =>
    time
      ? `EXDATE;TZID=${zone}:${inFigures(day)}T${time.replace(':', '')}00`
      : `EXDATE;VALUE=DATE:${inFigures(day)}`,
  );
  return rule ? [...rule.split('\n').filter((line) => !/^EXDATE/i.test(line)), ...left] : [];
};

/** How Google names a repetition: by the moment at which it was to begin. */
function nameOf({ day, start_time: time, time_zone: zone }: Repetition): string {
  // Whole days are named by the day alone, as in `20240305`.
  if (!time || !zone) return day.replaceAll('-', '');
  const moment = new Date(momentOf({ day, time }, zone)).toISOString();
  // Always in UTC, with milliseconds cut off: 2024-03-05 at 09:00 in Madrid is
  // 2024-03-05T08:00:00.000Z, and so `20240305T080000Z`.
  return `${moment.slice(0, 19).replaceAll(/[-:]/g, '')}Z`;
}
