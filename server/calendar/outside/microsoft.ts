/*
 * Reads and writes Outlook calendars through Microsoft Graph and translates between its JSON and
 * the shapes of `./remote`. Events that were listed, or answered to a write, go through `read`,
 * which asks once more about each series to learn its changed and cancelled repetitions. Changes
 * are found by comparing etags with those already known, and the mark is just the UTC day of the
 * last whole read. Rules become RRULE text in `ruleFrom`, and `repetitionOf` makes Graph's pattern
 * and range out of a recurrence again.
 */
import { findIana } from 'windows-iana';
import { z } from 'zod';
import type { EventRecurrence } from '../../../src/records/calendar/series';
import { localTimeAt } from '../../../src/records/calendar/zones';
import { addDays } from '../../../src/records/days';
import { ToolError } from '../../tools/ask';
import { isZone } from '../zones';
import { type ConsentedCalendars, pagesOf } from './oauth';
import { withRecurrences } from './reading';
import type { RemoteEvent, RemoteTime, WrittenFields, WrittenTime } from './remote';
import { isGuest, isShared, unitedWith } from './united';
import { wholeDays } from './wholeDays';

/**
 * `offline_access` is what brings a refresh token; without it the access would end with the first
 * token.
 */
const SCOPES = 'offline_access openid User.Read Calendars.ReadWrite';

const when = z.object({ dateTime: z.string(), timeZone: z.string().default('UTC') });
const address = z.object({ name: z.string().optional(), address: z.string().default('') });
const pattern = z.object({
  type: z.string(),
  interval: z.number().default(1),
  daysOfWeek: z.array(z.string()).optional(),
  firstDayOfWeek: z.string().optional(),
  dayOfMonth: z.number().optional(),
  month: z.number().optional(),
  index: z.string().optional(),
});
const range = z.object({
  type: z.string(),
  startDate: z.string().optional(),
  endDate: z.string().optional(),
  numberOfOccurrences: z.number().optional(),
});
const repetition = z.object({ pattern, range });
/**
 * Graph writes null for much that is not set, hence the many `nullish`. `start` and `end` are
 * required, so a request that selects fields has to name them.
 */
const single = z.object({
  id: z.string(),
  '@odata.etag': z.string().optional(),
  type: z.string().optional(),
  subject: z.string().nullish(),
  body: z.object({ content: z.string().default('') }).optional(),
  start: when,
  end: when,
  originalStartTimeZone: z.string().nullish(),
  originalStart: z.string().nullish(),
  isAllDay: z.boolean().default(false),
  isCancelled: z.boolean().default(false),
  isOrganizer: z.boolean().default(true),
  organizer: z.object({ emailAddress: address }).nullish(),
  attendees: z
    .array(
      z.object({
        emailAddress: address,
        type: z.string().default('required'),
        status: z.object({ response: z.string().optional() }).nullish(),
      }),
    )
    .default([]),
  onlineMeeting: z.object({ joinUrl: z.string().nullish() }).nullish(),
  recurrence: repetition.nullish(),
});
type MicrosoftEvent = z.infer<typeof single>;
const series = single.extend({
  exceptionOccurrences: z.array(single).default([]),
  /** "OID.…" and the day. */
  cancelledOccurrences: z.array(z.string()).default([]),
});

const next = z.object({ '@odata.nextLink': z.string().optional() });
const eventsShape = next.extend({ value: z.array(single) });
const versionsShape = next.extend({
  value: z.array(single.pick({ id: true, '@odata.etag': true })),
});
const calendarsShape = next.extend({
  value: z.array(
    z.object({
      id: z.string(),
      name: z.string().default(''),
      hexColor: z.string().nullish(),
      canEdit: z.boolean().default(false),
    }),
  ),
});
/**
 * The link is a complete address with the query in it, and is followed as it stands.
 */
const nextOf = (page: z.infer<typeof next>) => page['@odata.nextLink'];
const nothing = z.unknown();
/** With more changes than this it is quicker to read everything. */
const FEW = 60;

export const microsoft: ConsentedCalendars = {
  name: 'Microsoft',
  client: ({ microsoftClientId: id, microsoftClientSecret: secret }) =>
    id && secret ? { id, secret } : null,
  // With a hint the account is settled already. Without one people are asked to choose, or the
  // browser's current account might be taken silently.
  consentUrl(settings, { state, returnTo, contacts, loginHint }) {
    const query = new URLSearchParams({
      client_id: settings.microsoftClientId ?? '',
      response_type: 'code',
      state,
      redirect_uri: returnTo,
      scope: contacts ? `${SCOPES} People.Read` : SCOPES,
      ...(loginHint ? { login_hint: loginHint } : { prompt: 'select_account' }),
    });
    return `${settings.microsoftSignInUrl}/common/oauth2/v2.0/authorize?${query}`;
  },
  tokenUrl: (settings) => `${settings.microsoftSignInUrl}/common/oauth2/v2.0/token`,
  // Other ids change when an event goes to another folder.
  headers: { prefer: 'IdType="ImmutableId", outlook.body-content-type="text"' },
  async whoAmI({ microsoftUrl }, ask) {
    const shape = z.object({
      id: z.string(),
      mail: z.string().nullish(),
      userPrincipalName: z.string(),
    });
    const { id, mail, userPrincipalName } = await ask(shape, 'GET', `${microsoftUrl}/v1.0/me`);
    // `mail` can be null or empty, and `||` covers both.
    return { id, email: mail || userPrincipalName };
  },

  open({ microsoftUrl }, ask, reader, { scope = '' }) {
    const base = `${microsoftUrl}/v1.0/me`;
    const eventAt = (id: string) => `${base}/events/${encodeURIComponent(id)}`;

    // Each series costs one more request, and they are made one after the other. The days left out
    // are put in at the end, because there is no `recurrence` to hold them before
    // `withRecurrences` has run.
    async function read(events: MicrosoftEvent[]): Promise<RemoteEvent[]> {
      const found: RemoteEvent[] = [];
      const left = new Map<string, string[]>();
      for (const event of events) {
        found.push(eventFrom(event, reader.zone));
        if (!event.recurrence) continue;
        // A list tells of no changes inside of a series.
        const asked =
          '$select=id,start,end,exceptionOccurrences,cancelledOccurrences&$expand=exceptionOccurrences';
        // `start` and `end` are selected merely because the shape requires them.
        const whole = await ask(series, 'GET', `${eventAt(event.id)}?${asked}`);
        // The last ten characters are the day: `OID.abc.2024-03-05` gives `2024-03-05`.
        left.set(
          event.id,
          whole.cancelledOccurrences.map((name) => name.slice(-10)),
        );
        // The last one found is still the series itself, so this has to come before its changed
        // repetitions are added. The zone is null for whole days.
        const zone = found.at(-1)?.time_zone ?? null;
        for (const changed of whole.exceptionOccurrences) {
          // The original start is a moment, and the series names its repetitions by local days:
          // 2024-07-01T03:00:00Z in New York is 23:00 on 2024-06-30. Whole days begin at midnight
          // UTC, so for them the UTC day is the right one.
          const named = Date.parse(changed.originalStart ?? '');
          const day = zone
            ? localTimeAt(named, zone).day
            : new Date(named).toISOString().slice(0, 10);
          // `eventFrom` knows nothing of the series, so the link to it is set here. A changed
          // repetition has no rule of its own.
          found.push({
            ...eventFrom(changed, reader.zone),
            series: event.id,
            repetition: day,
            recurrence: null,
            rule: null,
          });
        }
      }
      return (await withRecurrences(found, reader)).map((event) =>
        event.recurrence
          ? { ...event, recurrence: { ...event.recurrence, exdates: left.get(event.id) ?? [] } }
          : event,
      );
    }

    /** Null where that is nearly everything. */
    async function changedIn(list: string, known: ReadonlyMap<string, string | null>) {
      const versions = new Map<string, string | undefined>();
      // The etag comes along with each entry even though only the id is selected, which keeps the
      // pages small.
      const pages = pagesOf(ask, versionsShape, `${list}?$select=id&$top=1000`, nextOf);
      for await (const { value } of pages) {
        for (const { id, '@odata.etag': etag } of value) versions.set(id, etag);
      }
      // New events are found here as well, since nothing is known under their id. One without an
      // etag can't be compared and counts as changed.
      const changed = [...versions].filter(([id, etag]) => !etag || known.get(id) !== etag);
      // Null makes `changes` read the whole calendar instead.
      if (changed.length > FEW) return null;
      const gone = [...known.keys()].filter((id) => !versions.has(id));
      const events: MicrosoftEvent[] = [];
      for (const [id] of changed) {
        // An event may be deleted between the list and this request. It then joins those that are
        // gone, and the others are still read.
        await ask(single, 'GET', eventAt(id)).then(
          (event) => events.push(event),
          (error) => {
            if (!(error instanceof ToolError && error.trouble === 'no_esta')) throw error;
            gone.push(id);
          },
        );
      }
      return { events: await read(events), gone };
    }

    // `hasWholeSeries` is true because `read` fetches the changed repetitions along with each
    // series. `keepEvents` may therefore delete those that no longer come with it.
    return {
      hasWholeSeries: true,
      async calendars() {
        const calendars = [];
        const pages = pagesOf(ask, calendarsShape, `${base}/calendars?$top=100`, nextOf);
        for await (const { value } of pages) calendars.push(...value);
        return {
          calendars: calendars.map(({ id, name, hexColor, canEdit }) => ({
            external_id: id,
            name,
            color: hexColor || null,
            can_write: canEdit,
          })),
          isWhole: true,
        };
      },
      // `known` is called only if versions are to be compared, and gives the etag for each id that
      // is kept. A mark of another day, or none, leads to a whole read.
      async changes(calendar, mark, known) {
        const list = `${base}/calendars/${encodeURIComponent(calendar)}/events`;
        // Taken before reading: if midnight passes meanwhile, the mark still names the old day,
        // and the next read is a whole one again.
        const today = new Date().toISOString().slice(0, 10);
        // It tells of no changes. Versions say what to read; once a day everything is, whatever they say.
        const changes = mark === today ? await changedIn(list, await known()) : null;
        if (changes) return { ...changes, isWhole: false, mark };
        const events = [];
        for await (const { value } of pagesOf(ask, eventsShape, `${list}?$top=200`, nextOf))
          events.push(...value);
        // `gone` can stay empty, because with `isWhole` `keepChanges` deletes what isn't among the
        // events.
        return { events: await read(events), gone: [], isWhole: true, mark: today };
      },
      writing: {
        // Graph recognises a repeated request by its `transactionId`, so a second attempt with the
        // same key doesn't make a second event.
        async create(calendar, key, fields) {
          const url = `${base}/calendars/${encodeURIComponent(calendar)}/events`;
          const body = { transactionId: key, ...bodyOf(fields) };
          return read([await ask(single, 'POST', url, body)]);
        },
        // The present event is fetched if it is shared or if the new recurrence has `listed` set.
        // The first needs it for `unitedWith` and to keep the type of each guest, the second for
        // its pattern.
        async change(_, id, fields) {
          const isListed = fields.when?.recurrence?.listed !== undefined;
          const there =
            isShared(fields) || isListed ? await ask(single, 'GET', eventAt(id)) : undefined;
          const written = there ? unitedWith(eventFrom(there, reader.zone), fields) : fields;
          const body: ReturnType<typeof bodyOf> = bodyOf(written, there?.attendees);
          // Such a rule says more than an event has here.
          if (body.recurrence && isListed && there?.recurrence) {
            // Just the pattern is taken over. The range stays as `bodyOf` made it, so a new start
            // or end of the series is still written.
            body.recurrence.pattern = there.recurrence.pattern;
          }
          return read([await ask(single, 'PATCH', eventAt(id), body)]);
        },
        // Graph has an id of its own for each repetition, which has to be looked up first. The
        // window is wider than the day, as local days begin before or after those in UTC: for
        // 2024-03-05 it goes from the start of 03-04 to the start of 03-07. The exact day is then
        // compared by the event's own clocks, and if none begins on it nothing is removed.
        async leaveOut(calendar, id, { day }) {
          const days = `startDateTime=${addDays(day, -1)}T00:00:00Z&endDateTime=${addDays(day, 2)}T00:00:00Z`;
          const { value } = await ask(eventsShape, 'GET', `${eventAt(id)}/instances?${days}`);
          const found = value.find((each) => eventFrom(each, reader.zone).start_date === day);
          if (found) await this.remove(calendar, found.id);
        },
        async remove(_, id) {
          try {
            await ask(nothing, 'DELETE', eventAt(id));
          } catch (error) {
            if (!(error instanceof ToolError && error.trouble === 'no_esta')) throw error;
          }
        },
        // The organizer is told. The answer holds no event, so null is given back instead of a
        // list.
        async decline(_, id) {
          await ask(nothing, 'POST', `${eventAt(id)}/decline`, { sendResponse: true });
          return null;
        },
      },
      ...(scope.includes('People.Read') && {
        async contacts(query: string) {
          const shape = z.object({
            value: z.array(
              z.object({
                displayName: z.string().nullish(),
                scoredEmailAddresses: z.array(z.object({ address: z.string() })).default([]),
              }),
            ),
          });
          // The quotes make one phrase of the words. Those that somebody typed are taken out, or
          // they would end the phrase early.
          const search = encodeURIComponent(`"${query.replaceAll('"', '')}"`);
          const { value } = await ask(shape, 'GET', `${base}/people?$search=${search}&$top=10`);
          return value.flatMap(({ displayName, scoredEmailAddresses }) =>
            scoredEmailAddresses.map(({ address: email }) => ({
              name: displayName || email,
              email,
            })),
          );
        },
      }),
    };
  },
};

/**
 * Outlook often uses the names of Windows: `W. Europe Standard Time` is no IANA zone, and
 * `findIana` makes `Europe/Berlin` of it. A name that neither way leads to a zone gives
 * `otherwise`.
 */
function zoneNamed(name: string | null | undefined, otherwise: string): string {
  const candidates = [name ?? '', findIana(name ?? '')[0] ?? ''];
  return candidates.find(isZone) ?? otherwise;
}

function timeFrom(event: MicrosoftEvent, otherwise: string): RemoteTime {
  const { start, end, isAllDay, originalStartTimeZone } = event;
  // The day is cut from the text and not converted, because the clocks of another zone could move
  // midnight to the day before. The end is the day after the last one.
  if (isAllDay) return wholeDays(start.dateTime.slice(0, 10), end.dateTime.slice(0, 10));
  // The times themselves are labelled UTC, so the zone in which the event was made has to come
  // from this field. Below, the fraction is cut off and a `Z` added: 2024-03-05T08:00:00.0000000
  // in Madrid becomes 09:00.
  const zone = zoneNamed(originalStartTimeZone, otherwise);
  // Without being asked for another zone it answers in UTC.
  const [from, to] = [start, end].map(({ dateTime }) =>
    localTimeAt(Date.parse(`${dateTime.slice(0, 19)}Z`), zone),
  );
  return {
    start_date: from?.day ?? '',
    end_date: to?.day ?? '',
    all_day: false,
    start_time: from?.time ?? null,
    end_time: to?.time ?? null,
    time_zone: zone,
  };
}

/**
 * What isn't listed, such as `none` or `notResponded`, becomes null: no answer yet. Whoever
 * organizes it counts as coming.
 */
const ANSWERS: Record<string, string> = {
  accepted: 'accepted',
  declined: 'declined',
  tentativelyAccepted: 'tentative',
  organizer: 'accepted',
};

/**
 * `series` and `repetition` are null for `read` to fill in. The description is merely trimmed, as
 * the `prefer` header asks for plain text. Graph gives an empty list where there are no guests,
 * and that becomes null.
 */
function eventFrom(event: MicrosoftEvent, zone: string): RemoteEvent {
  const { attendees, organizer, isOrganizer, recurrence, onlineMeeting } = event;
  const invites = organizer?.emailAddress;
  return {
    ...timeFrom(event, zone),
    id: event.id,
    etag: event['@odata.etag'] ?? null,
    series: null,
    repetition: null,
    title: event.subject ?? '',
    description: event.body?.content.trim() || null,
    recurrence: null,
    rule: recurrence ? ruleFrom(recurrence) : null,
    attendees:
      attendees.length > 0
        ? attendees.map(({ emailAddress: { name, address: email }, status }) => ({
            name: name || email,
            email,
            status: ANSWERS[status?.response ?? ''] ?? null,
          }))
        : null,
    organizer: invites
      ? { self: isOrganizer, name: invites.name || invites.address, email: invites.address }
      : null,
    conference: onlineMeeting?.joinUrl ? { join_url: onlineMeeting.joinUrl } : null,
    cancelled: event.isCancelled,
  };
}

/**
 * The order matters: `repetitionOf` looks weekdays up by number, with Monday as 0.
 */
const WEEKDAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];
const PLACES = ['first', 'second', 'third', 'fourth'];
const shortDay = (name: string) => name.slice(0, 2).toUpperCase();

/**
 * For example, `relativeMonthly` with `tuesday` and `second` gives
 * `RRULE:FREQ=MONTHLY;INTERVAL=1;BYDAY=TU;BYSETPOS=2`.
 */
function ruleFrom({ pattern: given, range: ends }: z.infer<typeof repetition>): string {
  const { type, interval, daysOfWeek = [], index = 'first', dayOfMonth, month } = given;
  const frequency = /(daily|weekly|monthly|yearly)$/i.exec(type)?.[1]?.toUpperCase() ?? 'DAILY';
  const isRelative = type.startsWith('relative');
  // Graph also fills in fields that don't belong to a type, such as a month of 0 in a weekly
  // pattern, so each part is taken only for the types it applies to.
  const parts = {
    FREQ: frequency,
    INTERVAL: interval,
    WKST: frequency === 'WEEKLY' && given.firstDayOfWeek && shortDay(given.firstDayOfWeek),
    BYDAY: (isRelative || frequency === 'WEEKLY') && daysOfWeek.map(shortDay).join(','),
    BYSETPOS: isRelative && (index === 'last' ? -1 : PLACES.indexOf(index) + 1),
    BYMONTHDAY: type.startsWith('absolute') && dayOfMonth,
    BYMONTH: frequency === 'YEARLY' && month,
    COUNT: ends.type === 'numbered' && ends.numberOfOccurrences,
    UNTIL: ends.type === 'endDate' && ends.endDate?.replaceAll('-', ''),
  };
  // Whatever is false, 0, empty or undefined is left out. That includes an unknown `index`, for
  // which the sum above is 0.
  const said = Object.entries(parts).filter(([, value]) => value);
  return `RRULE:${said.map(([name, value]) => `${name}=${value}`).join(';')}`;
}

/**
 * Only a monthly rule that goes by weekday is relative. A yearly or other monthly one takes its
 * date from the start: 2024-03-05 gives month 3 and day 5. An ordinal outside 1 to 4, such as -1,
 * becomes `last`. A count goes before an end date, and with neither the series has no end.
 */
function repetitionOf(rule: EventRecurrence, start: string) {
  const { type, interval, count, until } = rule;
  const isRelative = type === 'monthly' && rule.monthly_mode === 'dow';
  const [, month = 1, dayOfMonth = 1] = start.split('-').map(Number);
  const weekdays = isRelative ? [rule.monthly_weekday] : rule.byweekday;
  const named = { yearly: 'absoluteYearly', monthly: 'absoluteMonthly' };
  return {
    pattern: {
      type: isRelative ? 'relativeMonthly' : type in named ? named[type as 'yearly'] : type,
      interval,
      ...((isRelative || type === 'weekly') && {
        daysOfWeek: weekdays.map((day) => WEEKDAYS[day] ?? ''),
        firstDayOfWeek: WEEKDAYS[rule.week_start ?? 0] ?? 'monday',
      }),
      ...(isRelative && { index: PLACES[rule.monthly_ordinal - 1] ?? 'last' }),
      ...(type === 'yearly' && { month, dayOfMonth }),
      ...(type === 'monthly' && !isRelative && { dayOfMonth }),
    } as z.infer<typeof pattern>,
    range: {
      startDate: start,
      ...(count
        ? { type: 'numbered', numberOfOccurrences: count }
        : until
          ? { type: 'endDate', endDate: until }
          : { type: 'noEnd' }),
    },
  };
}

/**
 * Undefined fields are left out, so a PATCH leaves them alone. A guest who is there already keeps
 * their type, such as `optional`, while a new one is `required`.
 */
function bodyOf(
  { title, description, attendees, conference, when: time }: WrittenFields,
  guests: MicrosoftEvent['attendees'] = [],
) {
  // The last day of whole days is moved on by one, the reverse of what happens on reading. If
  // `rule` is given but `recurrence` is null, null is sent, and the event stops repeating.
  return {
    ...(title !== undefined && { subject: title }),
    ...(description !== undefined && {
      body: { contentType: 'text', content: description ?? '' },
    }),
    ...(attendees !== undefined && {
      attendees: (attendees ?? []).map(({ name, email }) => ({
        emailAddress: { name, address: email },
        type:
          guests.find(({ emailAddress }) => isGuest(email)({ email: emailAddress.address }))
            ?.type ?? 'required',
      })),
    }),
    ...(conference && { isOnlineMeeting: conference === 'add' }),
    ...(time && {
      isAllDay: time.all_day,
      start: whenOf(time, time.start_date, time.start_time),
      end: whenOf(
        time,
        time.all_day ? addDays(time.end_date, 1) : time.end_date,
        time.end_time ?? time.start_time,
      ),
      ...(time.rule !== undefined && {
        recurrence: time.recurrence && repetitionOf(time.recurrence, time.start_date),
      }),
    }),
  };
}

/**
 * Whole days are written as midnight at both ends, which Graph demands for them, and in the same
 * zone.
 */
const whenOf = ({ time_zone: zone }: WrittenTime, day: string, time: string | null) => ({
  dateTime: `${day}T${time ?? '00:00'}:00`,
  timeZone: zone ?? 'UTC',
});
