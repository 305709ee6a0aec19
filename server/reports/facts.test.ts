import { setImmediate as nextTurn } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { startTestServer, type TestServer } from '../testing/server';
import { factsOf } from './facts';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

test('others are answered while the texts of a long time are read', async () => {
  const ana = await server.person();
  const { id } = (await ana.call('create-workspace', { name: 'Acme' })).body.data;
  const { db } = server.services;
  const many = 40;
  await db.run(sql`
    insert into meetings (workspace_id, name, date, notes)
    select ${id}, 'Reunión', '2027-02-01', '<p>Hablamos</p>' from generate_series(1, ${many}::int)`);
  await db.run(sql`
    insert into daily_notes (workspace_id, date, content)
    select ${id}, '2027-01-01'::date + n, '<p>Anoté</p>' from generate_series(1, ${many}::int) n`);

  let [turns, isDone] = [0, false];
  const reading = factsOf(db, id, { from: '2027-01-01', to: '2027-12-31' }).finally(() => {
    isDone = true;
  });
  for (; !isDone; turns += 1) await nextTurn();
  const { notes, meetings } = await reading;
  expect([notes.length, meetings.length]).toEqual([many, many]);
  expect(turns).toBeGreaterThan(2 * many);
});
