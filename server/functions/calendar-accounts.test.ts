/*
 * Tests connected calendars from end to end: a test server is called as its users call it, and
 * talks to a fake that stands for iCloud, Google, Microsoft and plain iCal addresses. Server and
 * fake live as long as the whole run, while the team is new before each test and the fake is
 * emptied. A test typically puts content into the fake, connects an account, syncs and compares
 * what get-events answers. What the server wrote outside is read straight from `fake.events`.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { CalendarAccount, CalendarEvent } from '../../src/records/calendar/event';
import { dayPartsOf } from '../../src/records/calendar/series';
import { addDays } from '../../src/records/days';
import { hashOf } from '../auth/oneTime';
import { sql } from '../database/sql';
import { outsideCalendars } from '../jobs/outside-calendars';
import { type FakeCalendars, startFakeCalendars } from '../testing/fakeCalendars';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

type Service = 'google' | 'microsoft' | 'icloud';

let server: TestServer;
let fake: FakeCalendars;
let team: Team;
// The fake has to be up first, as the server is started with its settings.
beforeAll(async () => {
  fake = await startFakeCalendars();
  server = await startTestServer(fake.settings);
});
// The server stops first, so that it doesn't lose the services it talks to while it is still
// running.
afterAll(async () => {
  await server.stop();
  await fake.stop();
});
// Puts back whatever a test may have switched in the fake, or a failure set in one would reach the
// next. `calendars` maps each calendar the fake lists to the status it answers with. `fake.asked`
// is not emptied here, so a test that reads it has to do so itself.
beforeEach(async () => {
  team = await makeTeam(server);
  fake.events.clear();
  fake.feeds.clear();
  fake.lapsed.clear();
  Object.assign(fake, { isDumb: false, forgets: false, calendars: { main: 200 } });
});

/**
 * New York changes its clocks on 14 March 2027, within this range. 22:00 on the 8th is therefore
 * 03:00 UTC on the 9th, but 22:00 on the 15th is 02:00 UTC on the 16th, and the series below carry
 * both offsets.
 */
const MARCH = { from: '2027-03-01', to: '2027-03-31', time_zone: 'America/New_York' };

/**
 * The default person is looked up at each call, not once, which matters because `team` is replaced
 * before every test.
 */
const manage = (action: string, fields: object = {}, person = team.ana) =>
  person.call('manage-calendar-accounts', { action, workspace_id: team.workspaceId, ...fields });
const sync = (person = team.ana) =>
  person.call('calendar-sync', { workspace_id: team.workspaceId });

async function accounts(person = team.ana): Promise<CalendarAccount[]> {
  const fields = { workspace_id: team.workspaceId };
  return (await person.call('get-calendar-accounts', fields, 'GET')).body.accounts;
}
async function events(person = team.ana): Promise<CalendarEvent[]> {
  const fields = { workspace_id: team.workspaceId, ...MARCH };
  return (await person.call('get-events', fields, 'GET')).body.data;
}
const titled = async (title: string) => (await events()).filter((event) => event.title === title);
/**
 * Writes each day of an event within March as day and hour in New York: a part on 2027-03-01 that
 * starts at minute 1320 becomes '01 22', and an all-day one '01 0'. A missing event gives
 * undefined, so a comparison fails with a readable difference.
 */
const daysOf = (event: CalendarEvent | undefined) =>
  event &&
  dayPartsOf(event, MARCH.from, MARCH.to).map(({ day, start }) => `${day.slice(8)} ${start / 60}`);

/** Goes to the service and comes back, in the browser that began it. */
async function consent(service: Service, { code = 'ana', person = team.ana } = {}) {
  // Asked with a bare fetch because the answer's set-cookie header is needed. The way back has to
  // bring both the state from the address and this cookie.
  const asked = await fetch(`${server.url}/functions/v1/manage-calendar-accounts`, {
    method: 'POST',
    headers: { authorization: `Bearer ${person.token}`, 'content-type': 'application/json' },
    body: JSON.stringify({ action: 'connect', provider: service, workspace_id: team.workspaceId }),
  });
  const { data } = await asked.json();
  const state = new URL(data.url).searchParams.get('state') ?? '';
  // Only the name and value are sent back, without the attributes that follow the first semicolon.
  const cookie = asked.headers.get('set-cookie')?.split(';')[0] ?? '';
  const query = new URLSearchParams({ state, code });
  // `code` is what the service would have handed out; the contacts test gives another one to come
  // back with more allowed.
  return fetch(`${server.url}/auth/v1/calendars/${service}?${query}`, { headers: { cookie } });
}

/**
 * Connects the way each service asks for, a login for iCloud and consent for the others, then
 * syncs once so that the events are there. Answers the id of the first calendar of the first
 * account, or an empty string where there is none, so it suits persons with a single account.
 */
async function connect(service: Service, person?: TestPerson) {
  if (service === 'icloud') {
    const login = { apple_id: 'ana@example.com', password: 'aaaa-bbbb' };
    expect((await manage('connect_icloud', login, person)).status).toBe(200);
  } else expect((await consent(service, { person: person ?? team.ana })).status).toBe(200);
  await sync(person);
  const [account] = await accounts(person);
  return account?.collections[0]?.id ?? '';
}

const hours = (start_time: string, end_time: string) => ({ start_time, end_time });
/**
 * iCalendar lines end in CRLF, so fixtures are joined that way and not with a bare newline.
 */
const inIcs = (...lines: string[]) =>
  ['BEGIN:VCALENDAR', 'VERSION:2.0', ...lines, 'END:VCALENDAR'].join('\r\n');
const NEW_YORK = 'TZID=America/New_York';
const time = (dateTime: string, timeZone = 'America/New_York') => ({ dateTime, timeZone });
/**
 * The Microsoft fixtures give their times in UTC and name the zone separately, so Monday 22:00 in
 * New York is written as Tuesday 03:00 here.
 */
const utc = (dateTime: string) => time(dateTime, 'UTC');

/** Mondays at 22:00 in New York; the 8th is moved to the 9th at 20:00, and the 15th doesn't take place. */
const SERIES: Record<Service, [string, object | string][]> = {
  icloud: [
    [
      'icloud/s.ics',
      inIcs(
        ...['BEGIN:VEVENT', 'UID:s', 'SUMMARY:Serie', `DTSTART;${NEW_YORK}:20270301T220000`],
        ...[`DTEND;${NEW_YORK}:20270302T000000`, 'RRULE:FREQ=WEEKLY'],
        ...[`EXDATE;${NEW_YORK}:20270315T220000`, 'DESCRIPTION:Nota', 'END:VEVENT'],
        ...['BEGIN:VEVENT', 'UID:s', 'SUMMARY:Movida', 'RECURRENCE-ID:20270309T030000Z'],
        ...[`DTSTART;${NEW_YORK}:20270309T200000`, 'END:VEVENT'],
      ),
    ],
  ],
  google: [
    [
      'google/s',
      {
        id: 's',
        summary: 'Serie',
        description: 'Nota',
        recurrence: ['RRULE:FREQ=WEEKLY'],
        start: time('2027-03-01T22:00:00-05:00'),
        end: time('2027-03-02T00:00:00-05:00'),
      },
    ],
    [
      'google/s_20270309T030000Z',
      {
        id: 's_20270309T030000Z',
        summary: 'Movida',
        recurringEventId: 's',
        originalStartTime: time('2027-03-08T22:00:00-05:00'),
        start: time('2027-03-09T20:00:00-05:00'),
        end: time('2027-03-09T21:00:00-05:00'),
      },
    ],
    [
      'google/s_20270316T020000Z',
      {
        id: 's_20270316T020000Z',
        status: 'cancelled',
        recurringEventId: 's',
        originalStartTime: time('2027-03-15T22:00:00-04:00'),
      },
    ],
  ],
  microsoft: [
    [
      'microsoft/s',
      {
        id: 's',
        subject: 'Serie',
        body: { content: 'Nota' },
        type: 'seriesMaster',
        start: utc('2027-03-02T03:00:00'),
        end: utc('2027-03-02T05:00:00'),
        originalStartTimeZone: 'Eastern Standard Time',
        recurrence: {
          pattern: {
            type: 'weekly',
            interval: 1,
            daysOfWeek: ['monday'],
            firstDayOfWeek: 'sunday',
          },
          range: { type: 'noEnd', startDate: '2027-03-01' },
        },
        instances: ['02T03', '23T02'].map((hour) => ({
          id: `s${hour}`,
          originalStartTimeZone: 'Eastern Standard Time',
          start: utc(`2027-03-${hour}:00:00`),
          end: utc(`2027-03-${hour}:30:00`),
        })),
        cancelledOccurrences: ['OID.s.2027-03-15'],
        exceptionOccurrences: [
          {
            id: 's1',
            subject: 'Movida',
            originalStart: '2027-03-09T03:00:00Z',
            start: utc('2027-03-10T01:00:00'),
            end: utc('2027-03-10T02:00:00'),
            originalStartTimeZone: 'Eastern Standard Time',
          },
        ],
      },
    ],
  ],
};

/**
 * The tests that run over this list expect the same outcome from all three, however differently
 * each one writes down a series.
 */
const SERVICES: Service[] = ['icloud', 'google', 'microsoft'];

// Reads one series in three notations and expects the same days from each, then reads everything
// again from the start.
test.each(SERVICES)(
  'a series of %s has its moved and cancelled days, whoever reads it again',
  async (service) => {
    for (const [name, content] of SERIES[service]) fake.put(name, content as string);
    await connect(service);
    // Mondays in March 2027 are the 1st, 8th, 15th, 22nd and 29th. The 8th has moved and the 15th
    // is cancelled, which leaves three.
    const expected = ['01 22', '22 22', '29 22'];
    const [series] = await titled('Serie');
    expect(daysOf(series)).toEqual(expected);
    // The moved day is an event of its own with its own title, and must not show up among the days
    // of the series as well.
    expect(daysOf((await titled('Movida'))[0])).toEqual(['09 20']);

    // The service has forgotten how far it was read, and everything comes anew.
    fake.forgets = true;
    await sync();
    const [again] = await titled('Serie');
    // The id has to survive the full reading: the events are recognised, not deleted and made
    // anew.
    expect([again?.id, daysOf(again)]).toEqual([series?.id, expected]);
    // A connected calendar belongs to its person, so another member of the workspace sees none of
    // it.
    expect(await events(team.bruno)).toEqual([]);
  },
);

// Follows one event through its life in a connected calendar: made, retitled, moved to another
// time and deleted, with a sync after each step to see that the outside copy is recognised as the
// same event.
test.each(SERVICES)(
  'an event made here is once in %s, though its answer was lost',
  async (service) => {
    const collection_id = await connect(service);
    const event = {
      title: 'Nueva',
      description: 'Nota',
      start_date: '2027-03-01',
      end_date: '2027-03-02',
      start_time: '22:00',
      end_time: '00:00',
      time_zone: 'America/New_York',
      collection_id,
      workspace_id: team.workspaceId,
      request_id: crypto.randomUUID(),
    };
    // While `isDumb` is set the caller gets a 503, though the service may have taken the event.
    // Sending the same request_id again must then find that event and not make a second one.
    fake.isDumb = true;
    expect((await team.ana.call('create-event', event)).status).toBe(503);
    fake.isDumb = false;
    const { body } = await team.ana.call('create-event', event);
    expect(body).toMatchObject({ success: true, data: { title: 'Nueva', collection_id } });
    // Synced twice, since a copy could also arise when the event made here is read back from the
    // service.
    await sync();
    await sync();
    const { id } = body.data;
    // The event runs from 22:00 to midnight, and its end has to stay 00:00 on the 2nd instead of
    // slipping to the 1st or becoming a whole day.
    expect(await titled('Nueva')).toMatchObject([
      { id, end_date: '2027-03-02', end_time: '00:00' },
    ]);
    // What was deleted can leave an entry without content in the fake, so only entries with
    // content are counted.
    expect([...fake.events.values()].filter(({ content }) => content)).toHaveLength(1);

    const changed = await team.ana.call('update-event', { id, title: 'Otra' }, 'PUT');
    expect(changed.body.success).toBe(true);
    await sync();
    // Only the title was sent. The description and the end at midnight must come through the
    // writing and reading back untouched.
    expect(await titled('Otra')).toMatchObject([{ id, description: 'Nota', end_time: '00:00' }]);

    const when = { start_date: '2027-03-04', end_date: '2027-03-04', all_day: false };
    const hours = { start_time: '08:00', end_time: '08:30', recurrence: null };
    const moved = { id, ...when, ...hours, time_zone: MARCH.time_zone };
    expect((await team.ana.call('update-event', moved, 'PUT')).body.success).toBe(true);
    await sync();
    expect(await titled('Otra')).toMatchObject([{ id, ...when, ...hours }]);

    // Others don't get at it, and what is gone there is gone here.
    expect((await team.bruno.call('update-event', { id, title: 'X' }, 'PUT')).status).toBe(404);
    await team.ana.call('delete-event', { id }, 'DELETE');
    await sync();
    expect(await events()).toEqual([]);
  },
);

// Here the second attempt is not the same request but a corrected one, so its content differs. It
// names the first attempt, which is how the server can take up what that one may have left in the
// calendar.
test.each(SERVICES)(
  'what failed for want of an answer of %s and is asked for again, corrected, is there once',
  async (service) => {
    const collection_id = await connect(service);
    // Counts an event as gone when its content is empty and also when it is marked cancelled,
    // since a service may keep a deleted event in that form.
    const isThere = (content: unknown) => content && !JSON.stringify(content).includes('cancelled');
    const there = () => [...fake.events.values()].filter(({ content }) => isThere(content));
    const ana = (name: string, fields: object, method = 'POST') =>
      team.ana.call(name, { workspace_id: team.workspaceId, ...fields }, method);
    // Sends a request that ends in 503 and answers what a later one needs in order to refer to it:
    // the id of the request and the calendar it went to. Without a method it is a POST, as `ana`
    // fills in its default.
    const failing = async (name: string, fields: object, method?: string) => {
      const request_id = crypto.randomUUID();
      fake.isDumb = true;
      expect((await ana(name, { ...fields, request_id }, method)).status).toBe(503);
      fake.isDumb = false;
      return { first_attempt: { request_id, collection_id } };
    };
    const lunch = { title: 'Almuerzo', start_date: '2027-03-03', ...hours('13:00', '14:00') };
    const own = {
      ...lunch,
      time_zone: MARCH.time_zone,
      attendees: [{ email: 'ines@example.com' }],
    };
    const first = await failing('create-event', { ...own, collection_id });
    const right = { ...own, ...hours('12:30', '14:00'), title: 'Almuerzo con Inés' };
    // The corrected request has another title and begins at 12:30 instead of 13:00. One event with
    // the new values must remain, both here and in the service.
    const made = await ana('create-event', { ...right, ...first, collection_id });
    expect(made.status).toBe(200);
    await sync();
    const expected = { title: right.title, ...hours('12:30', '14:00') };
    expect(await events()).toMatchObject([{ id: made.body.data.id, ...expected }]);
    expect(there()).toHaveLength(1);

    // The same for one of the workspace that goes into the calendar.
    const { id } = (await ana('create-event', { ...lunch, title: 'Plan' })).body.data;
    const into = { id, move_to_collection_id: collection_id };
    const second = await failing('update-event', into, 'PUT');
    // The correction repeats the move and adds a title, so the move must not put a second copy
    // beside the one that may already be there.
    const corrected = { ...into, ...second, title: 'Plan B' };
    expect((await ana('update-event', corrected, 'PUT')).status).toBe(200);
    await sync();
    expect((await events()).map(({ title }) => title).sort()).toEqual([right.title, 'Plan B']);
    expect(there()).toHaveLength(2);

    // Whoever takes another calendar then leaves nothing in the first one.
    const third = await failing('create-event', { ...own, collection_id });
    // No calendar is named this time, but `first_attempt` still points to the one tried first, and
    // that is where the leftover has to be removed.
    expect((await ana('create-event', { ...own, ...third })).status).toBe(200);
    // Polled, because the leftover need not be gone yet when the answer arrives. The two that
    // remain are those of the steps before.
    await expect.poll(() => there().length).toBe(2);
  },
);

// A move of a series is relative, so carrying it out twice would shift it by two days. The test
// repeats one move in two ways: from a page that still shows the old state, and with the same
// request_id.
test.each(SERVICES)(
  'a series of %s that is moved by a day moves once, whoever heard nothing of that',
  async (service) => {
    for (const [name, content] of SERIES[service]) fake.put(name, content as string);
    await connect(service);
    const begins = async () => (await titled('Serie'))[0]?.start_date;
    const id = (await titled('Serie'))[0]?.id;
    /** As a page asks that was opened when the series began on a day. */
    const move = async (series: string, [from_day, to]: string[], request_id?: string) => {
      // `opened` says what the page showed when it was dragged: the day taken hold of and the day
      // on which the series began. Against that the server can tell whether the move has been made
      // already.
      const opened = { day: from_day, begins: series };
      const when = { start_date: to, end_date: addDays(to ?? '', 1), ...hours('22:00', '00:00') };
      const asked = { id, time_zone: MARCH.time_zone, from_day, opened, ...when, request_id };
      return (await team.ana.call('update-event', asked, 'PUT')).status;
    };

    // The server, until it reads the calendar again.
    const tuesday = ['2027-03-22', '2027-03-23'];
    fake.isDumb = true;
    // Answered with 503, yet the sync shows that the service did move the series from Monday the
    // 1st to Tuesday the 2nd.
    expect(await move('2027-03-01', tuesday)).toBe(503);
    fake.isDumb = false;
    await sync();
    expect(await begins()).toBe('2027-03-02');
    // The page still believes that the series begins on the 1st. One day on from there is the 2nd,
    // where it already is, so nothing may move again.
    expect(await move('2027-03-01', tuesday)).toBe(200);
    expect(await begins()).toBe('2027-03-02');

    // The page, which sends the same request.
    const request = crypto.randomUUID();
    // Both rounds use one request_id and move by one day from the 2nd. The series must end up on
    // the 3rd, not on the 4th.
    for (const _ of ['first', 'again']) {
      expect(await move('2027-03-02', ['2027-03-23', '2027-03-24'], request)).toBe(200);
    }
    await sync();
    expect(await begins()).toBe('2027-03-03');
  },
);

// The series lies at 00:30 on Wednesday the 3rd in Madrid, which is 20:30 on Tuesday the 2nd in
// Buenos Aires, where the page is. `from_day` counts in the days of the series and `opened.day` in
// those of the page, so the two can differ by one.
test('a connected series that is another day elsewhere goes as far as it is dragged there', async () => {
  const madrid = 'TZID=Europe/Madrid';
  const lines = ['BEGIN:VEVENT', 'UID:w', 'SUMMARY:Noche', 'RRULE:FREQ=WEEKLY'];
  const ends = `DTEND;${madrid}:20270303T013000`;
  fake.put(
    'icloud/w.ics',
    inIcs(...lines, `DTSTART;${madrid}:20270303T003000`, ends, 'END:VEVENT'),
  );
  await connect('icloud');
  const [event] = await titled('Noche');
  // Drags the series as the page would and answers the file as the service then has it, so that
  // the zone and hour written there can be checked, not only the day shown.
  const change = async (from_day: string, opened: object, day: string, start_time = '20:30') => {
    const when = { start_date: day, end_date: day, ...hours(start_time, '21:30') };
    const asked = { id: event?.id, time_zone: 'America/Argentina/Buenos_Aires', from_day, opened };
    expect((await team.ana.call('update-event', { ...asked, ...when }, 'PUT')).status).toBe(200);
    return String(fake.events.get('icloud/w.ics')?.content);
  };
  // Dragged from the 9th to the 10th on the page, which is one day. In Madrid the series goes from
  // the 3rd to the 4th.
  await change('2027-03-10', { day: '2027-03-09', begins: '2027-03-02' }, '2027-03-10');
  // A page that has no answer yet doesn't know how the series calls that day.
  const twice = { day: '2027-03-10', begins: '2027-03-03' };
  // `from_day` is out of date here, since the series now calls that day the 11th. The distance is
  // taken from `opened.day`, 10th to 11th, and so the beginning goes on to the 5th in Madrid, its
  // hour unchanged.
  expect(await change('2027-03-10', twice, '2027-03-11')).toContain(
    `DTSTART;${madrid}:20270305T003000`,
  );
  const later = { day: '2027-03-11', begins: '2027-03-04' };
  // Dropped on the same day but at 21:00 instead of 20:30. Another hour puts the series into the
  // zone of the page, beginning there on the 4th, and the second identical request leaves it at
  // that.
  for (const _ of ['first', 'again']) {
    expect(await change('2027-03-12', later, '2027-03-11', '21:00')).toContain(
      'DTSTART;TZID=America/Argentina/Buenos_Aires:20270304T210000',
    );
  }
});

// 14:00 in Madrid on 1 March is 10:00 in Buenos Aires. Requests come in the clock of Buenos Aires,
// and as long as they mean the hour the series already has, the file must keep its beginning in
// Madrid time.
test('a series of a connected calendar keeps its clocks until somebody elsewhere gives it another hour', async () => {
  const madrid = 'TZID=Europe/Madrid';
  const lines = ['BEGIN:VEVENT', 'UID:w', 'SUMMARY:Semanal', 'RRULE:FREQ=WEEKLY'];
  const begins = `DTSTART;${madrid}:20270301T140000`;
  fake.put(
    'icloud/w.ics',
    inIcs(...lines, begins, `DTEND;${madrid}:20270301T150000`, 'END:VEVENT'),
  );
  await connect('icloud');
  const [event] = await titled('Semanal');
  const change = async (fields: object) => {
    const given = { id: event?.id, time_zone: 'America/Argentina/Buenos_Aires', ...fields };
    expect((await team.ana.call('update-event', given, 'PUT')).status).toBe(200);
    return String(fake.events.get('icloud/w.ics')?.content);
  };
  // These are the hours the event already has as seen from Buenos Aires, so only the end of the
  // repetition is new.
  const first = { start_date: '2027-03-01', start_time: '10:00', end_time: '11:00' };
  const ending = await change({
    ...first,
    recurrence: { ...event?.recurrence, until: '2027-05-03' },
  });
  expect(ending).toContain(begins);
  expect(ending).toMatch(/UNTIL=20270503/);
  // By then it is at nine there.
  const later = { from_day: '2027-04-12', start_date: '2027-04-12', end_date: '2027-04-12' };
  // 09:00 is thus no new hour, just a longer event: 90 minutes from 14:00 make the end 15:30 in
  // Madrid.
  const longer = await change({ ...later, start_time: '09:00', end_time: '10:30' });
  expect(longer).toContain(begins);
  expect(longer).toContain(`DTEND;${madrid}:20270301T153000`);
  // 11:00 is another hour than the 09:00 shown on that day. Now the series is written in the zone
  // of whoever changed it, from its first day on.
  expect(await change({ ...later, start_time: '11:00', end_time: '12:00' })).toContain(
    'DTSTART;TZID=America/Argentina/Buenos_Aires:20270301T110000',
  );
});

// Taking the repetition away on the 22nd makes that day the last one. The 1st and the moved day on
// the 9th lie before it and stay, while the 29th goes.
test.each(SERVICES)(
  'a series of %s that repeats no more after a day keeps those before it',
  async (service) => {
    for (const [name, content] of SERIES[service]) fake.put(name, content as string);
    await connect(service);
    const [event] = await titled('Serie');
    const day = { from_day: '2027-03-22', start_date: '2027-03-22', end_date: '2027-03-23' };
    // The hours are those the event already had, so the null recurrence is the only change asked
    // for.
    const given = { ...day, start_time: '22:00', end_time: '00:00', recurrence: null };
    const asked = { id: event?.id, time_zone: MARCH.time_zone, ...given };
    expect((await team.ana.call('update-event', asked, 'PUT')).status).toBe(200);
    await sync();
    expect(daysOf((await titled('Serie'))[0])).toEqual(['01 22', '22 22']);
    expect(daysOf((await titled('Movida'))[0])).toEqual(['09 20']);
  },
);

// Moves one event into a calendar and back with a sync after each move, so that it would show if
// the sync took the outside copy for a new event.
test('an event moves between the workspace and a calendar, and stays the same one here', async () => {
  const calendar = await connect('icloud');
  const { body } = await team.ana.call('create-event', {
    workspace_id: team.workspaceId,
    title: 'Plan',
    start_date: '2027-03-03',
    start_time: '09:00',
    end_time: '10:00',
    time_zone: 'America/New_York',
  });
  const { id } = body.data;
  const move = (to: string | null) =>
    team.ana.call('update-event', { id, move_to_collection_id: to }, 'PUT');
  expect((await move(calendar)).body.success).toBe(true);
  await sync();
  expect(await titled('Plan')).toMatchObject([{ id, collection_id: calendar }]);
  // Once it lies in a personal calendar, the other members of the workspace no longer see it.
  expect(await events(team.bruno)).toEqual([]);
  expect((await move(null)).body.success).toBe(true);
  await sync();
  // Back in the workspace it has no outside id any more, and the copy in the calendar must be
  // gone, or the next sync would bring it in again.
  expect(await titled('Plan')).toMatchObject([{ id, collection_id: null, external_id: null }]);
  expect([...fake.events.values()].filter(({ content }) => content)).toEqual([]);
});

// Two people each move an event of their own calendar that is tied to a task of the workspace. The
// event moves for both, but the due date follows only for the one who may change tasks.
test('tasks go along with an event of a connected calendar where its person may change them', async () => {
  const dueOf = async (person: TestPerson) => {
    const where = { workspace_id: team.workspaceId };
    const due = { title: 'Plan', due_date: '2027-03-03' };
    const task = (await team.ana.call('create-task', { ...where, ...due })).body.data;
    const { body } = await person.call('create-event', {
      ...where,
      title: 'Plan',
      start_date: '2027-03-03',
      all_day: true,
      task_id: task.id,
      collection_id: await connect('google', person),
    });
    const moved = { id: body.data.id, start_date: '2027-03-05', end_date: '2027-03-05' };
    expect((await person.call('update-event', moved, 'PUT')).body.success).toBe(true);
    // Read from the database, so that the check doesn't depend on what either person may see.
    const now = await server.services.db.one<{ due_date: string }>(
      sql`select due_date from tasks where id = ${task.id}`,
    );
    return now.due_date;
  };
  expect(await dueOf(team.bruno)).toBe('2027-03-05');
  expect(await dueOf(team.vera)).toBe('2027-03-03');
});

// The last column says whether the event disappears when it is declined. For iCloud and Google it
// stays and its attendee is marked as declined; for Microsoft it is removed, so no attendee is
// left to look at.
test.each<[Service, string, object | string, boolean]>([
  [
    ...(['icloud', 'icloud/i.ics'] as const),
    inIcs(
      ...['BEGIN:VEVENT', 'UID:i', 'SUMMARY:Invitación', 'DTSTART:20270303T150000Z'],
      ...['ORGANIZER:mailto:eva@example.com', 'ATTENDEE:mailto:ana@icloud.example', 'END:VEVENT'],
    ),
    false,
  ],
  [
    ...(['google', 'google/i'] as const),
    {
      id: 'i',
      summary: 'Invitación',
      organizer: { email: 'eva@example.com' },
      start: utc('2027-03-03T15:00:00Z'),
      end: utc('2027-03-03T16:00:00Z'),
      attendees: [{ email: 'ana@example.com', self: true, responseStatus: 'needsAction' }],
    },
    false,
  ],
  [
    ...(['microsoft', 'microsoft/i'] as const),
    {
      id: 'i',
      subject: 'Invitación',
      isOrganizer: false,
      organizer: { emailAddress: { address: 'eva@example.com' } },
      start: utc('2027-03-03T15:00:00'),
      end: utc('2027-03-03T16:00:00'),
    },
    true,
  ],
])('an invitation in %s is turned down', async (service, name, content, removed) => {
  fake.put(name, content as string);
  await connect(service);
  const [event] = await titled('Invitación');
  expect(event?.organizer).toMatchObject({ self: false, email: 'eva@example.com' });
  const { body } = await team.ana.call('decline-event', { id: event?.id });
  expect(body.data).toEqual({ removed });
  const now = await titled('Invitación');
  expect(now.map(({ attendees }) => attendees?.[0]?.status)).toEqual(removed ? [] : ['declined']);
});

// Deletes a single day first and then the rest of the series, and the second step must not bring
// back what the first took out.
test.each(SERVICES)(
  'a series of %s ends where its rest is deleted, and misses one day that is',
  async (service) => {
    for (const [name, content] of SERIES[service]) fake.put(name, content as string);
    await connect(service);
    const id = (await titled('Serie'))[0]?.id;
    const remove = (scope: string, day: string) =>
      team.ana.call('delete-event', { id, scope, day }, 'DELETE');
    expect((await remove('this', '2027-03-22')).body.success).toBe(true);
    await sync();
    expect(daysOf((await titled('Serie'))[0])).toEqual(['01 22', '29 22']);
    expect((await remove('future', '2027-03-08')).body.success).toBe(true);
    await sync();
    // The series ends before the 8th. The moved day took the place of the 8th, so it goes too
    // although it is shown on the 9th, and one event with a single day is left.
    expect((await events()).map(daysOf)).toEqual([['01 22']]);
  },
);

/** A meeting with Eva, as it is after she has answered, and somebody wrote a line and invited Zoe. */
const meeting = (isLater: boolean): Record<Service, object | string> => {
  // The later state differs from the earlier one in three ways at once: one more line, one more
  // guest, and an answer. All three have to survive a change made from the earlier state.
  const description = isLater ? 'Orden del día\nDel teléfono' : 'Orden del día';
  const guests = ['eva', ...(isLater ? ['zoe'] : [])].map((name) => `${name}@example.com`);
  const answer = isLater ? 'accepted' : 'needsAction';
  return {
    google: {
      id: 'r',
      summary: 'Reunión',
      description,
      start: time('2027-03-03T10:00:00-05:00'),
      end: time('2027-03-03T11:00:00-05:00'),
      attendees: guests.map((email) => ({ email, responseStatus: answer, optional: true })),
    },
    microsoft: {
      id: 'r',
      subject: 'Reunión',
      body: { content: description },
      start: utc('2027-03-03T15:00:00'),
      end: utc('2027-03-03T16:00:00'),
      attendees: guests.map((email) => ({
        emailAddress: { name: email, address: email },
        type: 'optional',
      })),
    },
    icloud: inIcs(
      ...['BEGIN:VEVENT', 'UID:r', 'SUMMARY:Reunión', `DTSTART;${NEW_YORK}:20270303T100000`],
      `DESCRIPTION:${description.replace('\n', '\\n')}`,
      ...guests.map((email) => `ATTENDEE;PARTSTAT=${answer.toUpperCase()}:mailto:${email}`),
      'END:VEVENT',
    ),
  };
};

// The event changes in the service after it was read here, and no sync comes between. The request
// therefore rests on an outdated state and carries it along as the base, from which the changes of
// each side can be told apart.
test.each(SERVICES)(
  'what others wrote in an event of %s since it was read stays',
  async (service) => {
    const name = `${service}/r${service === 'icloud' ? '.ics' : ''}`;
    fake.put(name, meeting(false)[service] as string);
    await connect(service);
    const [event] = await titled('Reunión');
    fake.put(name, meeting(true)[service] as string);
    const beto = { name: 'Beto', email: 'beto@example.com', status: null };
    const changes = {
      description: 'Orden del día\nDe Ana',
      description_base: event?.description,
      attendees: [...(event?.attendees ?? []), beto],
      attendees_base: event?.attendees,
    };
    const { status } = await team.ana.call('update-event', { id: event?.id, ...changes }, 'PUT');
    expect(status).toBe(200);
    const [now] = await titled('Reunión');
    // Sorted before comparing, as the test demands that all three lines are there but not in which
    // order.
    expect(now?.description?.split('\n').sort()).toEqual([
      'De Ana',
      'Del teléfono',
      'Orden del día',
    ]);
    // The guest added elsewhere and the one added here both remain, and none is listed twice.
    expect(now?.attendees?.map(({ email }) => email.split('@')[0])).toEqual(['eva', 'zoe', 'beto']);
    // The Microsoft fixture gives no answers for its guests, so there is no status to check.
    if (service !== 'microsoft') expect(now?.attendees?.[0]?.status).toBe('accepted');
    const there = JSON.stringify(fake.events.get(name)?.content);
    // Both original guests must still be marked optional, something the request says nothing
    // about, while the new guest is not. The iCloud fixture has no such mark.
    if (service !== 'icloud') expect(there.match(/optional/g)).toHaveLength(2);
  },
);

// Tells a failure from a real absence. A calendar that answers 503, or a list that comes back
// empty, proves nothing and the events stay; a list that names other calendars but not this one
// means that it is gone.
test.each<[string, Record<string, number>, boolean]>([
  ['it alone fails', { main: 503, other: 200 }, true],
  ['the list is empty', {}, true],
  ['a whole list lacks it', { other: 200 }, false],
])('a calendar keeps its events unless it is gone: %s', async (_, calendars, isKept) => {
  for (const [name, content] of SERIES.icloud) fake.put(name, String(content));
  await connect('icloud');
  const [before] = await titled('Serie');
  Object.assign(fake, { calendars });
  await sync();
  // Compared by id, so that a series deleted and read anew would not pass as kept.
  expect((await titled('Serie')).some(({ id }) => id === before?.id)).toBe(isKept);
});

// Runs the background job by itself and looks at which requests it makes, so that a job which
// fetched every event singly would fail although its result is right.
test('while no page is open, of a calendar of Microsoft what has changed is read, and nothing else', async () => {
  const single = (id: string, subject: string) => ({
    id,
    subject,
    start: utc('2027-03-03T15:00:00'),
    end: utc('2027-03-03T16:00:00'),
  });
  for (const [name, content] of SERIES.microsoft) fake.put(name, content as string);
  fake.put('microsoft/a', single('a', 'Queda'));
  fake.put('microsoft/b', single('b', 'Se va'));
  // Those of the other tests are read as well.
  await server.services.db.run(sql`delete from calendar_accounts`);
  await connect('microsoft');
  fake.put('microsoft/a', single('a', 'Cambió'));
  fake.put('microsoft/b', null);
  // Emptied after connecting, which makes requests of its own. Setting the length keeps the same
  // array, the one the fake goes on writing to.
  fake.asked.length = 0;
  await outsideCalendars.run(server.services, new Date(), new AbortController().signal);
  // Just the changed event is fetched singly. The series has not changed, and the removed event
  // needs no request to be dropped.
  expect(fake.asked.filter((each) => each.includes('/me/events/'))).toEqual([
    'GET microsoft/v1.0/me/events/a',
  ]);
  const titles = (await events()).map(({ title }) => title).sort();
  expect(titles).toEqual(['Cambió', 'Movida', 'Serie']);
});

// A file may hold single days of a series without the series itself. Each day then stands as an
// event of its own, at 15:00 UTC, which is 10:00 in New York.
test('single days of somebody else’s series come and go with their file', async () => {
  const day = (date: string) => [
    ...['BEGIN:VEVENT', 'UID:d', 'SUMMARY:Suelta', `RECURRENCE-ID:202703${date}T150000Z`],
    ...[`DTSTART:202703${date}T150000Z`, 'END:VEVENT'],
  ];
  fake.put('icloud/d.ics', inIcs(...day('03'), ...day('10')));
  await connect('icloud');
  expect((await events()).map(daysOf)).toEqual([['03 10'], ['10 10']]);
  // First the file loses one of its two days, then it is deleted altogether; the events here must
  // follow both times.
  for (const [content, left] of [
    [inIcs(...day('10')), [['10 10']]],
    [null, []],
  ] as const) {
    fake.put('icloud/d.ics', content);
    await sync();
    expect((await events()).map(daysOf)).toEqual(left);
  }
});

/**
 * The end of a whole-day event is exclusive, so the holiday covers the 1st and 2nd. The daily rule
 * is narrowed to the last day of the month, which gives the 31st besides its starting day. Its
 * zone has a Windows name, and 16:00 there is 10:00 in New York on both days, since by the 31st
 * both have changed their clocks.
 */
const FEED = inIcs(
  ...['X-WR-CALNAME:Feriados', 'BEGIN:VEVENT', 'UID:a', 'SUMMARY:Feriado'],
  ...['DTSTART;VALUE=DATE:20270301', 'DTEND;VALUE=DATE:20270303', 'END:VEVENT'],
  ...['BEGIN:VEVENT', 'UID:b', 'SUMMARY:Ventana', 'RRULE:FREQ=DAILY;BYMONTHDAY=-1'],
  ...['DTSTART;TZID=Romance Standard Time:20270301T160000', 'END:VEVENT'],
);

test('a calendar at an address keeps its events while it fails, and says so', async () => {
  fake.feeds.set('a.ics', FEED);
  const address = `${fake.url}/feeds/a.ics`;
  expect((await manage('add_ical', { url: address })).body.success).toBe(true);
  await sync();
  expect((await events()).map((event) => [event.title, daysOf(event)])).toEqual([
    ['Feriado', ['01 0', '02 0']],
    ['Ventana', ['01 10', '31 10']],
  ]);
  const collection_id = (await accounts())[0]?.collections[0]?.id;
  const fields = { workspace_id: team.workspaceId, title: 'Mía', start_date: '2027-03-01' };
  // Such a calendar is only read, so nothing can be made in it.
  const refused = await team.ana.call('create-event', { ...fields, collection_id });
  expect(refused.status).toBe(403);
  // A server error, a calendar without any events, a page that is no calendar and a missing
  // address all leave the events in place and set `failure`. Only the 404 also makes the account
  // 'refused'.
  for (const trouble of [500, inIcs(), '<html>', 404]) {
    fake.feeds.set('a.ics', trouble);
    await sync();
    const [account] = await accounts();
    expect(account?.failure, `${trouble}`).toBeTruthy();
    expect(account?.status).toBe(trouble === 404 ? 'refused' : 'active');
    expect(await events()).toHaveLength(2);
  }
  // The same address recovers with the next good answer, even after the 404, and the failure is
  // cleared.
  fake.feeds.set('a.ics', FEED);
  await sync();
  expect(await accounts()).toMatchObject([{ status: 'active', failure: null }]);
});

test('a calendar that took too long is left alone for a while, unless it is connected anew', async () => {
  fake.feeds.set('a.ics', FEED);
  const url = `${fake.url}/feeds/a.ics`;
  await manage('add_ical', { url });
  // Sets the state in the database instead of waiting for three slow readings. The rest lasts four
  // more hours, so the sync that follows must pass the account over.
  await server.services.db.run(sql`
    update calendar_accounts set overruns = 3, rests_until = now() + interval '4 hours'
    where user_id = ${team.ana.id}`);
  await sync();
  expect(await events()).toEqual([]);
  // Adding the same address again ends the rest, and the next sync reads both events.
  await manage('add_ical', { url });
  await sync();
  expect(await events()).toHaveLength(2);
});

test('what is no calendar, or lies in the own network, is not subscribed to', async () => {
  fake.feeds.set('page', '<html>');
  // In turn: no address at all, one that isn't of the web, a page that is no calendar, and an
  // address where nothing lies.
  for (const url of [
    'nada',
    'file:///etc/passwd',
    `${fake.url}/feeds/page`,
    `${fake.url}/feeds/x`,
  ]) {
    expect((await manage('add_ical', { url })).status).toBe(409);
  }
  // The fake itself lies in the own network, which the common server permits. A second server with
  // that switched off must refuse the very feed that works elsewhere, and needs a team of its own.
  const strict = await startTestServer({ ...fake.settings, calendarsFromOwnNetwork: false });
  // The second server is stopped even if an expectation fails, or it would go on running beside
  // the other tests.
  try {
    const other = await makeTeam(strict);
    fake.feeds.set('a.ics', FEED);
    const fields = { action: 'add_ical', url: `${fake.url}/feeds/a.ics` };
    const asked = { ...fields, workspace_id: other.workspaceId };
    expect((await other.ana.call('manage-calendar-accounts', asked)).status).toBe(503);
  } finally {
    await strict.stop();
  }
});

test('tokens are renewed on the way; where that is refused, the account waits for its person and keeps its events', async () => {
  fake.put('google/a', {
    id: 'a',
    summary: 'Queda',
    start: { date: '2027-03-01' },
    end: { date: '2027-03-02' },
  });
  await connect('google');
  // Marks the tokens numbered 1 to 98 of one kind as lapsed, which spares the test from knowing
  // which of them the account holds.
  const lapse = (kind: string) => {
    for (let token = 1; token < 99; token += 1) fake.lapsed.add(`${kind} ${token}`);
  };
  // Only the latest token has lapsed, so it can still be renewed, and the person notices nothing.
  fake.lapsed.add(fake.lastToken);
  await sync();
  expect(await accounts()).toMatchObject([{ status: 'active', failure: null }]);
  lapse('access');
  // With the refresh tokens gone as well there is no way to renew, and the account waits for its
  // person to connect again.
  lapse('refresh');
  await sync();
  const [account] = await accounts();
  expect(account?.status).toBe('refused');
  expect(await titled('Queda')).toHaveLength(1);

  fake.lapsed.clear();
  await connect('google');
  // Connecting again revives the same account, recognised by its id, and does not add a second
  // one.
  expect(await accounts()).toMatchObject([{ id: account?.id, status: 'active', failure: null }]);
});

// Before consent the search answers an empty list and says that a directory could be connected.
// After a second consent that includes contacts it finds the person, without any sync.
test('contacts are found once they are allowed', async () => {
  await connect('google');
  const search = async () => {
    const [account] = await accounts();
    const fields = { workspace_id: team.workspaceId, q: 'zoe', account_id: account?.id };
    return (await team.ana.call('search-contacts', fields, 'GET')).body.data;
  };
  expect(await search()).toEqual({ sugeridos: [], directorio: { conectable: true } });
  await consent('google', { code: 'contacts' });
  expect(await search()).toEqual({
    sugeridos: [{ name: 'Zoe', email: 'zoe@example.com', source: 'google' }],
    directorio: { conectable: false },
  });
});

test('the tasks with a date are published at an address that can be replaced', async () => {
  // Holds what could break the format: a comma and a semicolon, a line break followed by words
  // that would end the entry, and letters of two bytes each in a text long enough for its line to
  // be folded.
  const title = `a,b;c\nEND:VEVENT ${'á'.repeat(200)}`;
  const task = async (fields: object) =>
    (await team.ana.call('create-task', { workspace_id: team.workspaceId, ...fields })).body.data;
  const { id } = await task({ title, due_date: '2027-03-05' });
  await task({ title: 'Sin fecha' });
  const { url } = (await manage('feed')).body.data;
  // Asking again gives the same address, so it stays valid wherever it has been subscribed to.
  expect((await manage('feed')).body.data.url).toBe(url);
  const path = new URL(url).pathname;
  const read = async () => (await fetch(`${server.url}${path}`)).text();

  // Read by what reads the calendars of others.
  fake.feeds.set('own.ics', await read());
  await manage('add_ical', { url: `${fake.url}/feeds/own.ics` });
  await sync();
  expect(await events()).toMatchObject([{ start_date: '2027-03-05', end_date: '2027-03-05' }]);
  // White space is compared loosely, since the line break in the title need not come back as the
  // same character.
  expect((await events())[0]?.title.replaceAll(/\s/g, ' ')).toBe(title.replaceAll(/\s/g, ' '));

  await team.ana.call('update-task', { task_id: id, status: 'completed' });
  expect(await read()).not.toContain('VEVENT');
  // A new address makes the old one stop working at once, which is how somebody who had it can be
  // shut out.
  await manage('regenerate_feed');
  expect((await fetch(`${server.url}${path}`)).status).toBe(404);
});

test('who leaves the workspace reads its tasks no longer, by whatever address they had', async () => {
  const { workspaceId: workspace_id, ana, bruno } = team;
  const feedOf = async (person: TestPerson) => (await manage('feed', {}, person)).body.data;
  const statusOf = async (url: string) => (await fetch(server.url + new URL(url).pathname)).status;
  // Each person has an address of their own, so one can end without the other.
  const [own, other] = [await feedOf(ana), await feedOf(bruno)];
  // As all of them had it in earlier versions.
  const { db } = server.services;
  // A row without a person stands for an address shared by the whole workspace. The table keeps
  // the hash of the token, while the address itself carries 'common'.
  await db.run(sql`
    insert into calendar_feeds (workspace_id, token_hash, sealed)
    values (${workspace_id}, ${hashOf('common')}, 'x')`);
  const common = `${server.url}/calendars/common.ics`;
  expect(await Promise.all([own.url, other.url, common].map(statusOf))).toEqual([200, 200, 200]);
  expect((await feedOf(ana)).common_ended).toBe(false);

  // Once somebody has left, the shared address has to end too, because nobody can tell who still
  // uses it. The remaining person's own address is unchanged and now comes with `common_ended`.
  await db.run(sql`delete from workspace_members where user_id = ${bruno.id}`);
  expect(await Promise.all([own.url, other.url, common].map(statusOf))).toEqual([200, 404, 404]);
  expect(await feedOf(ana)).toEqual({ url: own.url, common_ended: true });
});
