import { afterAll, beforeAll, expect, test } from 'vitest';
import { addDays } from '../../src/records/days';
import { dueAlerts } from '../calendar/alerts';
import { sql } from '../database/sql';
import { lettersTo } from '../testing/outbox';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { eventAlerts } from './event-alerts';

let server: TestServer;
let team: Team;

beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
  const { db } = server.services;
  await db.run(sql`
    update profiles set timezone = 'America/New_York' where user_id = ${team.ana.id}`);
  await db.run(sql`
    update profiles set timezone = 'Europe/Madrid',
      preferences = '{"notification_prefs": {"calendar_alerts": [30, 5]}}'
    where user_id = ${team.bruno.id}`);
});
afterAll(() => server.stop());

const create = (fields: object) =>
  team.ana.call('create-event', {
    workspace_id: team.workspaceId,
    title: 'Reunión',
    time_zone: 'America/New_York',
    ...fields,
  });

test('people are told as long before as they want, by the clocks of the event', async () => {
  const weekly = { type: 'weekly', byweekday: [0], exdates: ['2027-03-22'] };
  await create({ start_date: '2027-03-01', start_time: '10:00', recurrence: weekly });
  await create({ title: 'Feriado', start_date: '2027-03-15', all_day: true, alerts: [-540] });
  await create({ title: 'Callado', start_date: '2027-03-15', start_time: '10:00', alerts: [] });

  const { ana, bruno, vera } = team;
  const names = new Map([ana, bruno, vera].map(({ id, email }) => [id, email.split('-')[0]]));
  const told = async (at: string) => {
    const now = Date.parse(`${at}:00Z`);
    const alerts = await dueAlerts(server.services.db, { after: now - 60_000, now });
    return alerts.map(({ event, person }) => `${event.title} ${names.get(person.user_id)}`).sort();
  };
  expect(await told('2027-03-08T14:50')).toEqual(['Reunión ana', 'Reunión vera']);
  expect(await told('2027-03-08T14:55')).toEqual(['Reunión bruno']);
  // An hour earlier once clocks have changed in New York.
  expect(await told('2027-03-15T13:50')).toEqual(['Reunión ana', 'Reunión vera']);
  expect(await told('2027-03-22T13:50')).toEqual([]);
  // A whole day begins at each person's midnight.
  expect(await told('2027-03-15T08:00')).toEqual(['Feriado bruno']);
  expect(await told('2027-03-15T13:00')).toEqual(['Feriado ana']);
});

test('nobody is told of what others plan, nor twice of what stands in two workspaces', async () => {
  const { ana, bruno } = team;
  const hour = { start_date: '2027-05-03', start_time: '10:00', time_zone: 'UTC' };
  await create({ ...hour, title: 'Foco', planned: true });
  const { body } = await bruno.call('create-workspace', { name: 'Otra', workspace_type: 'team' });
  const { db } = server.services;
  await db.run(sql`
    with accounts as (
      insert into calendar_accounts (workspace_id, user_id, provider, external_id)
      select id::uuid, ${bruno.id}, 'google', 'bruno' from unnest(${[team.workspaceId, body.data.id]}::text[]) id
      returning id, workspace_id),
    collections as (
      insert into calendar_collections (account_id, external_id)
      select id, 'a' from accounts returning id, account_id)
    insert into calendar_events
      (workspace_id, collection_id, external_id, title, start_date, end_date, start_time, time_zone, alerts)
    select workspace_id, collections.id, 'uid', 'Dentista', '2027-05-03', '2027-05-03', '10:00', 'UTC', '[10]'
    from collections join accounts on accounts.id = account_id`);
  const now = Date.parse('2027-05-03T09:50:00Z');
  const alerts = await dueAlerts(db, { after: now - 60_000, now });
  expect(alerts.map(({ event, person }) => [event.title, person.user_id]).sort()).toEqual([
    ['Dentista', bruno.id],
    ['Foco', ana.id],
  ]);
});

test('what somebody else has in their calendar or preferences silences nobody', async () => {
  const { ana, zoe } = team;
  const event = { title: 'Demo', start_date: '2027-04-05', start_time: '10:00', time_zone: 'UTC' };
  await create(event);
  const { body } = await zoe.call('create-workspace', { name: 'Otra', workspace_type: 'team' });
  const workspace_id = body.data.id;
  const { db } = server.services;
  await db.run(sql`
    insert into calendar_events
      (workspace_id, title, description, start_date, end_date, all_day, start_time, time_zone)
    select ${workspace_id}, 'Largo', repeat('x', 2000000), '2027-04-05', '2027-04-05', false, '10:00', zone
    from generate_series(1, 26), unnest(array['US/Pacific-New']) zone`);
  // Browsers of old machines say this of Sydney, ten hours ahead by then.
  await zoe.call('create-event', { ...event, workspace_id, start_time: '20:00', time_zone: 'AET' });

  const now = Date.parse('2027-04-05T09:50:00Z');
  for (const calendar_alerts of [5, ['x', 1e300, null], { minutes: 5 }]) {
    await zoe.call('update-user-profile', { notification_prefs: { calendar_alerts } }, 'PUT');
    const alerts = await dueAlerts(db, { after: now - 60_000, now });
    expect(alerts.map(({ person }) => person.user_id)).toContain(ana.id);
  }
  await zoe.call('update-user-profile', { notification_prefs: {} }, 'PUT');
  const alerts = await dueAlerts(db, { after: now - 60_000, now });
  const ofZoe = alerts.filter(({ person }) => person.user_id === zoe.id);
  expect(ofZoe.map(({ event }) => [event.title, event.time_zone])).toEqual([
    ['Demo', 'Australia/Sydney'],
  ]);
});

test('what somebody prefers is read once, however many workspaces they have', async () => {
  const { zoe } = team;
  const { db } = server.services;
  const calendar_alerts = Array.from({ length: 10_000 }, () => 5);
  const notification_prefs = { calendar_alerts, other: 'x'.repeat(50_000) };
  await zoe.call('update-user-profile', { notification_prefs }, 'PUT');
  await db.run(sql`
    with own as (
      insert into workspaces (name) select 'Otra' from generate_series(1, 20)
      returning id),
    members as (
      insert into workspace_members (workspace_id, user_id, role) select id, ${zoe.id}, 'owner' from own)
    insert into calendar_events (workspace_id, title, start_date, end_date, start_time, time_zone)
    select id, 'Demo', '2027-06-07', '2027-06-07', '10:00', 'UTC' from own`);
  let letters = 0;
  const counted: typeof db = {
    ...db,
    async many<Row>(query: Parameters<typeof db.many>[0]) {
      const rows = await db.many<Row>(query);
      letters += JSON.stringify(rows).length;
      return rows;
    },
  };
  const now = Date.parse('2027-06-07T09:55:00Z');
  expect(await dueAlerts(counted, { after: now - 60_000, now })).toHaveLength(20);
  expect(letters).toBeLessThan(50_000);
});

test('a series that leaves out thousands of days rings on the others, also once these change', async () => {
  const exdates = Array.from({ length: 4000 }, (_, day) => addDays('2027-07-06', day));
  const daily = { type: 'daily', exdates };
  const hour = { start_time: '10:00', time_zone: 'UTC' };
  const made = await create({
    title: 'Diaria',
    start_date: '2027-07-05',
    ...hour,
    recurrence: daily,
  });
  const told = async (day: string) => {
    const now = Date.parse(`${day}T09:50:00Z`);
    const alerts = await dueAlerts(server.services.db, { after: now - 60_000, now });
    return alerts.some(({ event }) => event.title === 'Diaria');
  };
  expect([await told('2027-07-05'), await told('2027-07-06')]).toEqual([true, false]);
  const recurrence = { ...daily, exdates: exdates.slice(1) };
  const changed = {
    workspace_id: team.workspaceId,
    event_id: made.body.data.id,
    id: made.body.data.id,
  };
  await team.ana.call('update-event', { ...changed, recurrence }, 'PUT');
  expect([await told('2027-07-06'), await told('2027-07-07')]).toEqual([true, false]);
});

test('nobody is told twice, and a letter goes to those who chose to be told', async () => {
  const soon = new Date(Date.now() + 5 * 60_000).toISOString();
  const [start_date, start_time] = [soon.slice(0, 10), soon.slice(11, 16)];
  await create({ title: 'Ahora', start_date, start_time, time_zone: 'UTC' });
  const { db } = server.services;
  await db.run(sql`update told_events set until = now() - interval '10 minutes'`);
  const ring = () => eventAlerts.run(server.services, new Date(), new AbortController().signal);
  await Promise.all([ring(), ring()]);
  const [letter, ...more] = await lettersTo(server, team.bruno.email);
  expect(more).toEqual([]);
  expect(letter).toContain('/workspace?tab=calendar&date=');
  expect(await lettersTo(server, team.ana.email)).toEqual([]);
});
