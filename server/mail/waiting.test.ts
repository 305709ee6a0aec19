import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { sql } from '../database/sql';
import { letters } from '../jobs/letters';
import { startTestServer, type TestServer } from '../testing/server';
import type { Mail } from './mailer';
import { post } from './waiting';

let server: TestServer;
let trouble: object | null;
const sent: Mail[] = [];

beforeAll(async () => {
  server = await startTestServer();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(server.services.mailer, 'send').mockImplementation(async (mail) => {
    if (trouble) throw Object.assign(new Error('no letter for now'), trouble);
    sent.push(mail);
  });
});
afterAll(() => server.stop());
beforeEach(() => sent.splice(0));

const mail = { to: 'ana@example.com', subject: 'Recordatorio: Llamar', text: 'Llamar' };
const round = () => letters.run(server.services, new Date(), new AbortController().signal);
const minutesPass = (minutes: number) =>
  server.services.db.run(sql`
    update waiting_letters set next_try_at = next_try_at - make_interval(mins => ${minutes}),
      written_at = written_at - make_interval(mins => ${minutes})`);

test('what is told while the mail server is away is mailed once it is back, once', async () => {
  trouble = { code: 'ESOCKET' };
  await post(server.services, mail);
  await minutesPass(6);
  await round();
  trouble = null;
  await round();
  expect(sent).toEqual([]);
  await minutesPass(6);
  await Promise.all([round(), round()]);
  expect(sent).toEqual([mail]);
  await minutesPass(6);
  await round();
  expect(sent).toHaveLength(1);
});

test('what nobody can receive, or is old by now, is tried no more', async () => {
  trouble = { code: 'EENVELOPE', responseCode: 550 };
  await post(server.services, mail);
  trouble = { code: 'EAUTH', responseCode: 535 };
  await post(server.services, mail);
  await minutesPass(13 * 60);
  trouble = null;
  await round();
  expect(sent).toEqual([]);
});
