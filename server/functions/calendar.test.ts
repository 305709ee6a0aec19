/*
 * Exercises the calendar through a running test server and its database: series across time zones,
 * moved repetitions, linked tasks, connected calendars, busy times and simultaneous edits. One
 * server and one team serve the whole file, so events pile up in the same workspace and the tests
 * mostly find theirs by id or title. A typical test creates an event, changes it by a call, and
 * compares what `seen` gives: the event as a reader in some zone gets it, with its days written as
 * short text. Most dates fall in March 2027, when clocks change in New York on the 14th and in
 * Madrid on the 28th.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { CalendarEvent } from '../../src/records/calendar/event';
import { dayPartsOf } from '../../src/records/calendar/series';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { changesOf, makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;

// The team is made on the server, so the order matters; both variables are empty until this has
// run.
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

const NEW_YORK = 'America/New_York';
const BUENOS_AIRES = 'America/Argentina/Buenos_Aires';
const MARCH = { from: '2027-03-01', to: '2027-03-31' };

/**
 * Weekday 0 is Monday: 1 March 2027 is one, and the series that start there fall on the 1st, 8th,
 * 15th, 22nd and 29th.
 */
const weekly = { type: 'weekly', interval: 1, byweekday: [0], exdates: [] as string[] };

/**
 * Fields given by a test win over the defaults, the time zone included. The status is not looked
 * at here, so a test that expects a refusal calls the server itself.
 */
const create = async (fields: object, person = team.ana) => {
  const { body } = await person.call('create-event', {
    workspace_id: team.workspaceId,
    title: 'Reunión',
    time_zone: NEW_YORK,
    ...fields,
  });
  return body.data as CalendarEvent;
};

/**
 * Default parameters are worked out at each call, so `team.ana` is read after the team exists. The
 * zone is the reader's, not the event's, and `asked` can replace the dates of March.
 */
const read = async (time_zone: string, { person = team.ana, ...asked } = {} as Reading) => {
  const fields = { workspace_id: team.workspaceId, ...MARCH, time_zone, ...asked };
  const { body } = await person.call('get-events', fields, 'GET');
  return body.data as CalendarEvent[];
};
type Reading = { person?: TestPerson; from?: string; to?: string };

/**
 * Gives undefined when the event is not among those read, be it deleted, hidden from that person
 * or outside the dates. The same dates limit both the request and the text of the days.
 */
const seen = async (id: string, time_zone = NEW_YORK, asked?: Reading) => {
  const event = (await read(time_zone, asked)).find((each) => each.id === id);
  return event && { event, days: shown(event, asked) };
};
/**
 * Parts come in minutes and are written in hours, so 14:00 to 15:30 is 840 to 930 and reads
 * 14-15.5. The month is cut off: '05' may be 5 March or 5 April, depending on the dates asked for.
 * An event over midnight gives one part for each day.
 */
const shown = (event: CalendarEvent, { from, to }: Reading = {}) =>
  dayPartsOf(event, from ?? MARCH.from, to ?? MARCH.to)
    .map(({ day, start, end }) => `${day.slice(8)} ${start / 60}-${end / 60}`)
    .join(', ');

test('a series has the hours of its own zone, and each reader sees it by their own clocks', async () => {
  const night = { start_date: '2027-03-01', start_time: '22:00', end_time: '23:00' };
  const { id } = await create({ ...night, recurrence: weekly });
  expect((await seen(id))?.days).toBe('01 22-23, 08 22-23, 15 22-23, 22 22-23, 29 22-23');
  // Clocks in New York change on 14 March.
  const there = await seen(id, BUENOS_AIRES, { person: team.bruno });
  // At 22:00 on 1 March New York is five hours behind UTC, so it is 03:00 UTC and midnight in
  // Buenos Aires, already the 2nd. From 14 March it is four hours behind, and 22:00 is 23:00 of
  // the same day there.
  expect(there?.days).toBe('02 0-1, 09 0-1, 15 23-24, 22 23-24, 29 23-24');
  // The series moves to Tuesday for this reader, as its first repetition begins on the 2nd there,
  // though later ones fall on Mondays.
  expect(there?.event).toMatchObject({ start_date: '2027-03-02', recurrence: { byweekday: [1] } });
  // The first day that is looked at shows what began the day before, elsewhere.
  const day = { from: '2027-03-09', to: '2027-03-09' };
  expect((await seen(id, BUENOS_AIRES, day))?.days).toBe('09 0-1');

  // Whoever deletes a repetition names it as its own zone does.
  const [, second] = there?.event.days ?? [];
  // The same repetition has two names: the 8th at home in New York and the 9th for the reader. The
  // deletion below sends the first of them, whatever zone the caller is in.
  expect(second).toMatchObject({ repetition: '2027-03-08', start_date: '2027-03-09' });
  await team.bruno.call('delete-event', { id, scope: 'this', day: second?.repetition }, 'DELETE');
  expect((await seen(id))?.days).toBe('01 22-23, 15 22-23, 22 22-23, 29 22-23');

  // Another title leaves the hours; another hour is one of whoever gives it.
  await team.bruno.call('update-event', { id, title: 'Turno', time_zone: BUENOS_AIRES }, 'PUT');
  // The update carried the zone of Buenos Aires but no hours, so the series must still run at
  // 22:00 in New York.
  expect(await seen(id)).toMatchObject({
    event: { title: 'Turno' },
    days: '01 22-23, 15 22-23, 22 22-23, 29 22-23',
  });
  // These values are as the reader in Buenos Aires got them, Tuesday and 2 March, and the excluded
  // day is named in the same way. Sent back with new hours, they make the series one of that zone.
  const { start_date, recurrence } = there?.event ?? {};
  const exdates = ['2027-03-09'];
  await team.bruno.call(
    'update-event',
    {
      id,
      start_date,
      end_date: start_date,
      recurrence: { ...recurrence, exdates },
      start_time: '09:00',
      end_time: '10:00',
      time_zone: BUENOS_AIRES,
    },
    'PUT',
  );
  expect((await seen(id, BUENOS_AIRES))?.days).toBe('02 9-10, 16 9-10, 23 9-10, 30 9-10');
  // Now New York is the one that shifts: 09:00 in Buenos Aires is 12:00 UTC, which is 07:00 there
  // on the 2nd and 08:00 from the 16th on.
  expect((await seen(id))?.days).toBe('02 7-8, 16 8-9, 23 8-9, 30 8-9');
});

const MADRID = 'Europe/Madrid';
/**
 * Starts after the change in New York and spans the one in Madrid, so a series that had wrongly
 * taken the editor's zone would show different hours before and after 28 March.
 */
const SPRING = { from: '2027-03-22', to: '2027-04-12' };
const hours = (start_time: string, end_time: string) => ({ start_time, end_time });
/**
 * With one day given, the repetition stays on its day and just its hours change. With two, the
 * first names the repetition and the second is where it goes on the editor's clocks.
 */
const ofDay = (from_day: string, to_day = from_day) => ({ scope: 'all', from_day, to_day });

/** Clocks change in Madrid on 28 March, in New York two weeks before, and in Buenos Aires never. */
test.each<[string, [string, object], [string, object], string]>([
  [
    'a last day',
    [MADRID, hours('14:00', '15:00')],
    [BUENOS_AIRES, { ...hours('10:00', '11:00'), recurrence: { ...weekly, until: '2027-04-05' } }],
    '22 14-15, 29 14-15, 05 14-15',
  ],
  [
    'half an hour more in summer',
    [MADRID, hours('14:00', '15:00')],
    [BUENOS_AIRES, { ...ofDay('2027-04-12'), ...hours('09:00', '10:30') }],
    '22 14-15.5, 29 14-15.5, 05 14-15.5, 12 14-15.5',
  ],
  [
    'half an hour more in winter',
    [BUENOS_AIRES, hours('10:00', '11:00')],
    [MADRID, { ...ofDay('2027-03-15'), ...hours('14:00', '15:30') }],
    '22 10-11.5, 29 10-11.5, 05 10-11.5, 12 10-11.5',
  ],
  [
    'half an hour more where it is the next day',
    [NEW_YORK, hours('22:00', '23:00')],
    [MADRID, { ...ofDay('2027-03-22', '2027-03-23'), ...hours('03:00', '04:30') }],
    '22 22-23.5, 29 22-23.5, 05 22-23.5, 12 22-23.5',
  ],
  [
    'another day by a name that is only theirs',
    [NEW_YORK, hours('22:00', '23:00')],
    [
      MADRID,
      { ...ofDay('2027-03-23', '2027-03-24'), seen_day: '2027-03-23', ...hours('03:00', '04:00') },
    ],
    '23 22-23, 30 22-23, 06 22-23',
  ],
])('a series keeps its own clocks when somebody elsewhere gives it %s', async (...row) => {
  // The row's name is needed in the title alone. Hours are converted by the clocks of the day that
  // was edited: on 12 April 09:00 in Buenos Aires is 14:00 in Madrid, while on 1 March it takes
  // 10:00 to mean the same.
  const [, [home, begun], [time_zone, fields], expected] = row;
  const start = { start_date: '2027-03-01', end_date: '2027-03-01' };
  const { id } = await create({ ...start, ...begun, recurrence: weekly, time_zone: home });
  // Rows with a from_day go by a repetition and are split; the one without changes the whole event
  // from its start. In the last row the 23rd is no repetition at home, where it is Monday the
  // 22nd, so seen_day says it is the editor's name for it. 03:00 on the 24th in Madrid is then
  // 22:00 on Tuesday the 23rd in New York.
  const { status } =
    'from_day' in fields
      ? await team.bruno.call('split-event', { id, time_zone, ...fields })
      : await team.bruno.call('update-event', { id, time_zone, ...start, ...fields }, 'PUT');
  expect(status).toBe(200);
  expect((await seen(id, home, SPRING))?.days).toBe(expected);
});

test('whole days are the same everywhere, and an event over midnight ends on the next one', async () => {
  const holiday = await create({ start_date: '2027-03-06', end_date: '2027-03-07', all_day: true });
  // The end is earlier than the start and no end date is given, so it is taken to be on the next
  // day, two hours later.
  const party = await create({ start_date: '2027-03-31', start_time: '23:00', end_time: '01:00' });
  expect((await seen(holiday.id, 'Pacific/Auckland'))?.days).toBe('06 0-24, 07 0-24');
  const april = { from: '2027-04-01', to: '2027-04-30' };
  expect((await seen(party.id, NEW_YORK, april))?.days).toBe('01 0-1');
  // 23:00 in New York is 05:00 in Madrid on 1 April. For that reader nothing of it falls in March,
  // so reading March does not find it at all.
  expect((await seen(party.id, 'Europe/Madrid', april))?.days).toBe('01 5-7');
  expect(await seen(party.id, 'Europe/Madrid')).toBeUndefined();
  // Whoever only says when it begins leaves its length.
  const later = { id: party.id, time_zone: NEW_YORK, start_date: '2027-04-02' };
  expect((await team.ana.call('update-event', later, 'PUT')).status).toBe(200);
  // Start date alone was sent; the two hours over midnight come along, from 2 to 3 April.
  expect((await seen(party.id, NEW_YORK, april))?.days).toBe('02 23-24, 03 0-1');
});

test('an event at an hour that its clocks skip keeps its length for readers elsewhere', async () => {
  const night = await create({ start_date: '2027-03-14', ...hours('02:30', '03:15') });
  // 02:30 does not exist that night and counts as 03:30, which is 08:30 in Madrid. Converted by
  // itself, the end at 03:15 would come before it, so the 45 minutes are added to the start
  // instead, giving 09:15.
  expect((await seen(night.id, MADRID))?.days).toBe('14 8.5-9.25');
  const early = await create({ start_date: '2027-03-14', ...hours('01:30', '03:30') });
  // Both of these hours exist, but the skipped one lies between them: 01:30 to 03:30 is one real
  // hour, 07:30 to 08:30 in Madrid.
  expect((await seen(early.id, MADRID))?.days).toBe('14 7.5-8.5');
});

test('an event lasts some years at most, also where another calendar has a longer one', async () => {
  const { workspaceId, ana } = team;
  const always = { start_date: '2020-01-01', end_date: '9999-12-31', all_day: true };
  const fields = { workspace_id: workspaceId, title: 'Siempre', ...always };
  expect((await ana.call('create-event', fields)).status).toBe(400);
  // Written straight to the table, since the server has just refused such an event.
  await server.services.db.run(sql`
    insert into calendar_events (workspace_id, title, start_date, end_date, all_day)
    values (${workspaceId}, 'Siempre', ${always.start_date}, ${always.end_date}, true)`);
  const titles = async (year: number) =>
    (await read('UTC', { from: `${year}-02-01`, to: `${year}-02-28` })).map(({ title }) => title);
  // It begins in 2020, so it is still found two years later but no longer after six, although its
  // end date is in 9999. The row stays in the database; reads of 2027 are past that limit too.
  expect(await titles(2022)).toContain('Siempre');
  expect(await titles(2026)).not.toContain('Siempre');
});

test('long descriptions of one workspace hide no busy time of another', async () => {
  const { workspaceId, bruno } = team;
  const own = await bruno.call('create-workspace', { name: 'Mía', workspace_type: 'team' });
  const dentist = { title: 'Dentista', start_date: '2027-06-01', start_time: '10:00' };
  await bruno.call('create-event', { ...dentist, workspace_id: own.body.data.id });
  const { db } = server.services;
  // 26 descriptions of two million characters make 52 million for a single day. Bruno belongs to
  // both workspaces, so a limit on the size of the answer must not cost him the appointment in the
  // other one.
  await db.run(sql`
    insert into calendar_events (workspace_id, title, description, start_date, end_date, all_day)
    select ${workspaceId}, 'Largo', repeat('x', 2000000), '2027-06-01', '2027-06-01', true
    from generate_series(1, 26)`);
  const june = { from: '2027-06-01', to: '2027-06-01', time_zone: 'UTC' };
  const { body } = await bruno.call('get-busy-times', june, 'GET');
  expect(body.data).toContainEqual(expect.objectContaining({ title: 'Dentista' }));
  // The database is shared with the tests that follow, so the large rows are taken out.
  await db.run(sql`delete from calendar_events where title = 'Largo'`);
});

/**
 * The default lets a first element be passed on directly, as its type may be undefined. Used with
 * `map`, the index arrives as a second argument and is ignored.
 */
const dueOf = async (taskId = 0) => {
  const query = sql`select due_date from tasks where id = ${taskId}`;
  return (await server.services.db.one<{ due_date: string }>(query)).due_date;
};

/**
 * from_day names a repetition and to_day says where it goes, at 11:00 to 12:00 unless the fields
 * say otherwise. The scope decides whether one, the later ones or the whole series move.
 */
const move = (id: string, fields: object) =>
  team.ana.call('split-event', {
    id,
    time_zone: NEW_YORK,
    start_time: '11:00',
    end_time: '12:00',
    ...fields,
  });

test('a repetition moves alone or with others, and takes along what is done on its day', async () => {
  const acme = await entity(server, team.workspaceId, 'Acme', 'project');
  const task = async (due_date: string) => {
    const fields = { workspace_id: team.workspaceId, title: 'Preparar', due_date };
    return (await team.ana.call('create-task', fields)).body.data.id as number;
  };
  // One task is due on the day of the repetition that moves first, the other a week later, so each
  // move should take just one of them.
  const [early, late] = [await task('2027-03-15'), await task('2027-03-22')];
  const { id } = await create({
    start_date: '2027-03-01',
    start_time: '10:00',
    end_time: '11:00',
    alerts: [30],
    recurrence: { ...weekly, count: 5, exdates: ['2027-03-08'] },
    related_entities: { projects: [{ id: acme }] },
    task_id: early,
  });
  await team.ana.call('link-event-task', { event_id: id, task_id: `${late}`, action: 'attach' });

  // A repetition moved alone becomes an event of its own, with a new id. It keeps title, alerts
  // and related entities, has no recurrence, and takes the task due on the 15th.
  const one = await move(id, { scope: 'this', from_day: '2027-03-15', to_day: '2027-03-17' });
  expect(await seen(one.body.data.id)).toMatchObject({
    days: '17 11-12',
    event: {
      title: 'Reunión',
      alerts: [30],
      recurrence: null,
      related_entities: { projects: [{ id: acme }] },
      event_tasks: [{ task_id: `${early}` }],
    },
  });
  expect(await seen(id)).toMatchObject({
    days: '01 10-11, 22 10-11, 29 10-11',
    event: { event_tasks: [{ task_id: `${late}` }] },
  });
  // The first deadline moves two days with its repetition, from the 15th to the 17th; the second
  // belongs to a day that has not moved.
  expect([await dueOf(early), await dueOf(late)]).toEqual(['2027-03-17', '2027-03-22']);

  // The series is cut at the 22nd: that repetition and the 29th go on as a new series one day
  // later, and the old one ends before them, with the 1st alone left.
  const rest = await move(id, { scope: 'future', from_day: '2027-03-22', to_day: '2027-03-23' });
  expect((await seen(rest.body.data.id))?.days).toBe('23 11-12, 30 11-12');
  expect((await seen(id))?.days).toBe('01 10-11');
  expect(await dueOf(late)).toBe('2027-03-23');

  // Somebody else has it elsewhere by now.
  const again = await move(id, { scope: 'this', from_day: '2027-03-15', to_day: '2027-03-18' });
  // The 15th was taken out of the series by the first move, so there is no such repetition to move
  // again.
  expect(again.status).toBe(404);
  expect(
    (await move(id, { scope: 'all', from_day: '2027-03-01', to_day: '2027-03-02' })).body.data.id,
  ).toBe(id);
  // Moving the whole series keeps its id, unlike the other two scopes.
  expect((await seen(id))?.days).toBe('02 11-12');
  // Deleting from the first day on leaves no repetition, and the event itself is gone.
  await team.ana.call('delete-event', { id, scope: 'future', day: '2027-03-02' }, 'DELETE');
  expect(await seen(id)).toBeUndefined();
});

test('another weekday from a day on is one for that weekday alone, and so for the tasks of its days', async () => {
  const days = ['2027-03-10', '2027-03-12', '2027-03-17'];
  // Mondays, Wednesdays and Fridays until the 19th, without the 15th, give the 1st, 3rd, 5th, 8th,
  // 10th, 12th, 17th and 19th.
  const { id } = await create({
    start_date: '2027-03-01',
    ...hours('10:00', '11:00'),
    recurrence: { ...weekly, byweekday: [0, 2, 4], until: '2027-03-19', exdates: ['2027-03-15'] },
  });
  const tasks: number[] = [];
  // One after the other, because the links are later compared in the order in which the tasks were
  // made.
  for (const due_date of days) {
    const fields = { workspace_id: team.workspaceId, title: 'Llevar agua', due_date };
    const { body } = await team.ana.call('create-task', fields);
    const task_id = String(body.data.id);
    await team.ana.call('link-event-task', { event_id: id, task_id, action: 'attach' });
    tasks.push(body.data.id);
  }
  const there = { scope: 'future', from_day: '2027-03-10', to_day: '2027-03-11' };
  const { body } = await move(id, there);
  // Wednesday becomes Thursday, so the 10th and 17th turn into the 11th and 18th. Fridays keep
  // their day but take the new hours, as they too belong to the part from the 10th on. The
  // excluded Monday must not come back.
  expect(await seen(body.data.id)).toMatchObject({
    days: '11 11-12, 12 11-12, 18 11-12, 19 11-12',
    event: { event_tasks: tasks.map((task) => ({ task_id: `${task}` })) },
  });
  expect((await seen(id))?.days).toBe('01 10-11, 03 10-11, 05 10-11, 08 10-11');
  // Tasks of the two Wednesdays are now due on the Thursdays; the one of Friday the 12th keeps its
  // deadline.
  expect(await Promise.all(tasks.map(dueOf))).toEqual(['2027-03-11', '2027-03-12', '2027-03-18']);
});

test('a weekday of every second week that goes to another week leaves the others where they are', async () => {
  // Every second week from 1 March, Monday and Friday: the 1st, 5th, 15th, 19th and 29th.
  const recurrence = { ...weekly, interval: 2, byweekday: [0, 4] };
  const start = { title: 'Turnos', start_date: '2027-03-01', ...hours('10:00', '11:00') };
  const { id } = await create({ ...start, recurrence });
  const taskOf = async (event_id: string, due_date: string) => {
    const fields = { workspace_id: team.workspaceId, title: 'Avisar', due_date };
    const { body } = await team.ana.call('create-task', fields);
    const task_id = String(body.data.id);
    await team.ana.call('link-event-task', { event_id, task_id, action: 'attach' });
    return body.data.id as number;
  };
  const tasks = [await taskOf(id, '2027-03-19'), await taskOf(id, '2027-03-29')];
  // Monday the 22nd lies in a week that the series skips. Simply changing Friday to Monday within
  // the same rule would put the moved days into the wrong weeks.
  const monday = { to_day: '2027-03-22', end_date: '2027-03-22' };
  const there = { scope: 'future', from_day: '2027-03-19', ...monday };
  const { body } = await move(id, there);
  const all = (await read(NEW_YORK)).filter(({ title }) => title === 'Turnos');
  const days = (event: CalendarEvent) => [shown(event), event.event_tasks?.map(Object.values)];
  // Three events come out of one: the old series up to the 15th, the Mondays from the 29th on, and
  // the former Fridays from the 22nd on. Each task follows its own weekday. The order in which
  // they are read does not matter here.
  expect(all.map(days)).toEqual(
    expect.arrayContaining([
      ['01 10-11, 05 10-11, 15 10-11', []],
      ['29 11-12', [[`${tasks[1]}`]]],
      ['22 11-12', [[`${tasks[0]}`]]],
    ]),
  );
  // The id that comes back is that of the weekday that was moved, not of the Mondays split off
  // beside it.
  expect((await seen(body.data.id))?.days).toBe('22 11-12');
  expect(await Promise.all(tasks.map(dueOf))).toEqual(['2027-03-22', '2027-03-29']);

  // The same for the last one of all.
  const ending = { ...recurrence, until: '2027-03-19' };
  const ended = await create({ ...start, title: 'Cierre', recurrence: ending });
  const last = await taskOf(ended.id, '2027-03-19');
  // The new day is later than the last day of the series, the 19th, and the repetition has to
  // survive that.
  expect((await seen((await move(ended.id, there)).body.data.id))?.days).toBe('22 11-12');
  expect(await dueOf(last)).toBe('2027-03-22');
});

test('what else is changed in a repetition is changed in those that move, and a later deadline stays', async () => {
  const fields = { workspace_id: team.workspaceId, title: 'Entregar', due_date: '2027-03-15' };
  const taskId = (await team.ana.call('create-task', fields)).body.data.id as number;
  const hours = { start_time: '10:00', end_time: '11:00' };
  const { id } = await create({
    ...hours,
    start_date: '2027-03-01',
    recurrence: weekly,
    task_id: taskId,
  });
  // Each was recorded, and late in the evening of New York it is the next day elsewhere.
  const recaps = await server.services.db.ids(sql`
    insert into meetings (workspace_id, name, event_id, created_at)
    select ${team.workspaceId}, 'Recap', ${id}, day::timestamptz
    from unnest(array['2027-03-09 02:00Z', '2027-03-16 02:00Z']) day returning id`);
  // The 15th goes back to the 12th, and null hours with a later end date make it two whole days.
  // The second recording was made at 22:00 on the 15th in New York, so it belongs to this
  // repetition; the first is of the evening of the 8th.
  const there = { scope: 'this', from_day: '2027-03-15', to_day: '2027-03-12' };
  const wholeDays = { start_time: null, end_time: null, end_date: '2027-03-13', title: 'Feria' };
  const fair = await move(id, { ...there, ...wholeDays });
  expect(await seen(fair.body.data.id)).toMatchObject({
    days: '12 0-24, 13 0-24',
    event: { title: 'Feria', event_tasks: [{ task_id: `${taskId}` }] },
  });
  // The event now comes before the deadline, and moving it earlier does not pull the deadline
  // along.
  expect(await dueOf(taskId)).toBe('2027-03-15');
  const eventsOf = sql`select event_id from meetings where id = any(${recaps}) order by id`;
  expect(await server.services.db.many(eventsOf)).toEqual([
    { event_id: id },
    { event_id: fair.body.data.id },
  ]);
  // Without a recurrence the whole series shrinks to one event on the 23rd. Its title is still the
  // old one, as 'Feria' was given to the repetition moved alone.
  const once = { from_day: '2027-03-22', to_day: '2027-03-23', recurrence: null };
  await move(id, { scope: 'all', ...once });
  expect(await seen(id)).toMatchObject({ days: '23 11-12', event: { title: 'Reunión' } });
});

test('a task of a plain event goes along to its new day, and a line of a note by its task once there is one', async () => {
  const { db } = server.services;
  const note = { workspace_id: team.workspaceId, date: '2027-03-10' };
  await team.ana.call('write-daily-note', { ...note, content: '<p>Llamar a Eva</p>' });
  await team.ana.call('sync-note-lines', { ...note, lines: [{ text: 'Llamar a Eva' }] });
  const [line = 0] = await db.ids(sql`select id from note_lines where text = 'Llamar a Eva'`);
  const when = { start_date: '2027-03-10', start_time: '10:00' };
  // A line of a note has no task yet, so the event is linked to it by the line's id with `ghost-`
  // before it.
  const { id, event_tasks } = await create({ ...when, task_id: `ghost-${line}` });
  expect(event_tasks).toEqual([{ task_id: `ghost-${line}` }]);

  const tasks = [{ title: 'Llamar a Eva', line: 'Llamar a Eva', due_date: '2027-03-10' }];
  // Closing the note turns the line into a real task, and the event made before that must then
  // show the task's id in place of the line's.
  await team.ana.call('close-day-note', { ...note, tasks });
  const [taskId] = await db.ids(sql`select id from tasks where title = 'Llamar a Eva'`);
  const later = { start_date: '2027-03-12', end_date: '2027-03-12', time_zone: NEW_YORK };
  await team.ana.call('update-event', { id, ...later }, 'PUT');
  expect(await seen(id)).toMatchObject({
    days: '12 10-11',
    event: { event_tasks: [{ task_id: `${taskId}` }] },
  });
  // Moved from the 10th to the 12th, the event takes the deadline with it.
  expect(await dueOf(taskId)).toBe('2027-03-12');
  // Who does it earlier has the same deadline.
  const earlier = { start_date: '2027-03-11', end_date: '2027-03-11', time_zone: NEW_YORK };
  await team.ana.call('update-event', { id, ...earlier }, 'PUT');
  expect(await dueOf(taskId)).toBe('2027-03-12');
  await team.ana.call('link-event-task', { event_id: id, task_id: taskId, action: 'detach' });
  expect((await seen(id))?.event.event_tasks).toEqual([]);
});

test('a connected calendar is seen by its person alone, and its events take their time everywhere', async () => {
  const { db } = server.services;
  // Account, collection and event are written straight to the tables, so no outside provider is
  // needed. What ties the event to its person is the collection, whose account carries Vera's user
  // id.
  const account = await db.one<{ id: number }>(sql`
    insert into calendar_accounts (workspace_id, user_id, provider, external_id)
    values (${team.workspaceId}, ${team.vera.id}, 'google', 'vera') returning id`);
  const collection = await db.one<{ id: number }>(sql`
    insert into calendar_collections (account_id, external_id) values (${account.id}, 'a') returning id`);
  const event = await db.one<{ id: number }>(sql`
    insert into calendar_events (workspace_id, collection_id, title, start_date, end_date, all_day)
    values (${team.workspaceId}, ${collection.id}, 'Dentista', '2027-03-03', '2027-03-03', true)
    returning id`);
  const id = String(event.id);
  expect(await seen(id)).toBeUndefined();
  expect(await seen(id, NEW_YORK, { person: team.vera })).toBeDefined();
  // Others get 404, the answer for an event that does not exist. The same holds for linking it to
  // an entity and for its `vistazo` below.
  expect((await team.ana.call('update-event', { id, title: 'x' }, 'PUT')).status).toBe(404);
  const link = { workspace_id: team.workspaceId, tipo: 'evento', id };
  const acme = await entity(server, team.workspaceId, 'Dentista', 'organization');
  expect((await team.ana.call('associate-item-entity', { ...link, entity_id: acme })).status).toBe(
    404,
  );
  expect((await team.ana.call('vistazo', link, 'GET')).status).toBe(404);

  const accounts = async (person: TestPerson) => {
    const asked = { workspace_id: team.workspaceId };
    return (await person.call('get-calendar-accounts', asked, 'GET')).body.accounts;
  };
  expect(await accounts(team.ana)).toEqual([]);
  // Status and visibility come from the defaults of the tables, as the inserts name neither. The
  // id '1' needs this collection to be the first one the database has numbered.
  expect(await accounts(team.vera)).toMatchObject([
    { provider: 'google', status: 'active', collections: [{ id: '1', is_visible: true }] },
  ]);

  const busy = async (person: TestPerson) => {
    const { body } = await person.call('get-busy-times', MARCH, 'GET');
    return (body.data as { id: string; workspace_name: string }[]).find((each) => each.id === id);
  };
  // Busy times are asked for without a workspace, and each says which one it comes from.
  expect(await busy(team.vera)).toMatchObject({ workspace_name: 'Equipo' });
  expect(await busy(team.ana)).toBeUndefined();
});

test('what somebody plans for themselves takes the time of nobody else, who sees it all the same', async () => {
  const hours = { start_date: '2027-03-04', start_time: '09:00', end_time: '10:00' };
  const { id } = await create({ ...hours, planned: true });
  const isBusy = async (person: TestPerson) => {
    const { body } = await person.call('get-busy-times', MARCH, 'GET');
    return (body.data as { id: string }[]).some((each) => each.id === id);
  };
  expect([await isBusy(team.ana), await isBusy(team.bruno)]).toEqual([true, false]);
  const seenBy = async (person: TestPerson) => (await seen(id, NEW_YORK, { person }))?.event;
  // For the planner the property is absent, not false, so code that reads it has to expect
  // undefined.
  expect(await seenBy(team.ana)).not.toHaveProperty('planned_by_other');
  expect(await seenBy(team.bruno)).toMatchObject({ title: 'Reunión', planned_by_other: true });
});

test('what makes no sense is refused and changes nothing, and the others hear of what does', async () => {
  const { id } = await create({ start_date: '2027-03-05', start_time: '10:00' });
  // Listening starts after the event is made, so its creation is not among the changes.
  const changes = changesOf(server, team.workspaceId);
  const update = async (fields: object) =>
    (await team.ana.call('update-event', { id, time_zone: NEW_YORK, ...fields }, 'PUT')).status;
  // In turn: an end before the start, a zone that is not a region's name, and a series that ends
  // before it begins.
  expect(await update({ end_date: '2027-03-04' })).toBe(400);
  expect(await update({ time_zone: 'GMT+3' })).toBe(400);
  expect(await update({ recurrence: { ...weekly, until: '2027-03-01' } })).toBe(400);
  const ages = { workspace_id: team.workspaceId, from: '0001-01-01', to: '9999-12-31' };
  expect((await team.ana.call('get-events', ages, 'GET')).status).toBe(400);
  expect(changes).toEqual([]);
  expect(await update({ title: 'Otra' })).toBe(200);
  // Exactly one change in the list, for the update that succeeded; the refused ones left none.
  expect(changes).toMatchObject([{ tabla: 'calendar_events', op: 'UPDATE', filas: [Number(id)] }]);
  // No end was given at creation, and the event lasts one hour.
  expect(await seen(id)).toMatchObject({ event: { title: 'Otra' }, days: '05 10-11' });
});

test('two who write in the description of an event at once keep their words, both of them', async () => {
  const { ana, bruno } = team;
  const day = { title: 'Reunión', start_date: '2027-03-03' };
  const { id } = await create({ ...day, description: 'Llevar la oferta' });
  const write = (person: TestPerson, description: string) =>
    person.call('update-event', { id, description, description_base: 'Llevar la oferta' }, 'PUT');
  // The writes go one after the other, but both name the same base, so Ana's is made from a text
  // that Bruno has already changed. Against that base he added a line at the end and she a word at
  // the start, and both additions must remain. Storing her text as sent would lose 'Sala 2'.
  await write(bruno, 'Llevar la oferta\nSala 2');
  await write(ana, 'Ojo: Llevar la oferta');
  const { description } = await server.services.db.one<{ description: string }>(
    sql`select description from calendar_events where id = ${id}`,
  );
  expect(description).toBe('Ojo: Llevar la oferta\nSala 2');
});
