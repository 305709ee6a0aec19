import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { z } from 'zod';
import { isoDay } from '../../src/records/days';
import { sql } from '../database/sql';
import { reach } from '../reaching/reach';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { taskIn } from './answer';
import { askTelegram } from './telegram';

let server: TestServer;
let team: Team;
/** What the bot said, to whom. */
const said: { chat_id: string; text: string }[] = [];
const written: { update_id: number; message: object }[] = [];
const waiting: (() => void)[] = [];
/** The first message that is told again, as after an answer that got lost. */
let again = 0;
/** For how many seconds the bot wants its question for news held open. */
let held = 0;

/** Telegram as far as the bot asks it. */
const telegram = createServer(async (request, response) => {
  let text = '';
  for await (const part of request) text += part;
  const fields = JSON.parse(text);
  const method = request.url?.split('/').at(-1);
  const answer = (result: unknown) => response.end(JSON.stringify({ ok: true, result }));
  if (method === 'getMe') return answer({ username: 'quorvanelle_bot' });
  if (method === 'sendMessage') return answer(said.push(fields));
  held = fields.timeout;
  const news = () => written.filter(({ update_id: id }) => id >= fields.offset);
  if (news().length === 0) await new Promise<void>((resolve) => waiting.push(resolve));
  const all = again ? written.filter(({ update_id: id }) => id >= again) : news();
  again = 0;
  return answer(all);
});

beforeAll(async () => {
  await new Promise<void>((resolve) => telegram.listen(0, '127.0.0.1', resolve));
  const { port } = telegram.address() as AddressInfo;
  const settings = { telegramToken: '1:x', telegramUrl: `http://127.0.0.1:${port}` };
  server = await startTestServer(settings);
  team = await makeTeam(server);
});
afterAll(async () => {
  await server.stop();
  telegram.closeAllConnections();
  telegram.close();
});

/** Writes to the bot, and answers what it says. */
async function write(text: string, type = 'private'): Promise<string> {
  const before = said.length;
  const from = { first_name: 'Bruno', username: 'bruno', language_code: 'es' };
  const date = Math.floor(Date.now() / 1000);
  const message = { date, text, chat: { id: 7, type }, from };
  written.push({ update_id: written.length + 1, message });
  for (const tell of waiting.splice(0)) tell();
  await vi.waitFor(() => expect(said.length).toBeGreaterThan(before), 5000);
  return said.at(-1)?.text ?? '';
}

test('whoever is not known gets a code and nothing else; linked, what they write is theirs', async () => {
  const { bruno, workspaceId } = team;
  const { db } = server.services;
  const link = async (fields: object) =>
    bruno.call('messaging-link', { channel: 'telegram', ...fields });
  const code = /código es (\d{6})/.exec(await write('tarea robar'))?.[1];
  expect(await db.many(sql`select id from tasks`)).toEqual([]);
  const verify = { action: 'verify', workspace_id: workspaceId };
  expect((await link({ ...verify, code: 'XXXXXX' })).status).toBe(400);
  // Whoever got the code in a link sees first whose chat it is, and nothing is linked by that.
  const lookUp = (code = '') => bruno.call('messaging-code', { channel: 'telegram', code });
  expect((await lookUp(code)).body.data).toEqual({ account: '@bruno' });
  expect((await lookUp('1')).status).toBe(400);
  expect((await link({ ...verify, code })).body.data.telegram).toMatchObject({
    configured: true,
    linked: true,
    account: '@bruno',
    workspaceId,
    deepLink: 'https://t.me/quorvanelle_bot',
  });
  expect((await link({ ...verify, code })).status).toBe(400);

  const today = isoDay();
  expect(await write('llamar a Beta')).toContain('✓ Quedó en tu nota de hoy');
  expect(await write('tarea mandar la propuesta hoy')).toContain(`mandar la propuesta (${today})`);
  expect(await db.many(sql`select title, due_date, source_type, created_by from tasks`)).toEqual([
    {
      title: 'mandar la propuesta',
      due_date: today,
      source_type: 'telegram',
      created_by: bruno.id,
    },
  ]);
  expect(await write('Hoy')).toContain('• mandar la propuesta');
  expect(await write('buscar propuesta')).toContain('• mandar la propuesta');

  expect(await write('? qué pasó')).toContain('no tiene un modelo de lenguaje');
  const speak = (language: string) =>
    db.run(sql`
      insert into profiles (user_id, language) values (${bruno.id}, ${language})
      on conflict (user_id) do update set language = excluded.language`);
  await speak('en');
  expect(await write('? what happened')).toContain('has no language model');
  await speak('es');

  again = 2;
  const before = said.length;
  await write('recap');
  await write('recap');
  expect(said).toHaveLength(before + 2);
  const note = await db.one<{ content: string }>(sql`select content from daily_notes`);
  expect(note.content.match(/llamar a Beta/g)).toHaveLength(1);
  expect(note.content).toContain('"sourceref"');
  expect(await db.many(sql`select id from tasks`)).toHaveLength(1);

  const news = { kind: 'reminder', query: 'x', say: () => ({ title: 'Aviso', body: 'Llamar' }) };
  expect(await reach(server.services, bruno.id, news as never)).toBe('chat');
  expect(said.at(-1)?.text).toContain('Aviso\nLlamar');

  await db.run(sql`delete from workspace_members where user_id = ${bruno.id}`);
  expect(await write('otra cosa')).toContain('No tenés acceso');
  expect((await link({ action: 'unlink' })).body.data.telegram.linked).toBe(false);
  expect(await write('hola')).toContain('Tu código es');
});

test('the bot waits for longer than Telegram holds its question while nobody writes', async () => {
  await vi.waitFor(() => expect(held).toBeGreaterThan(0), 5000);
  const patience = vi.spyOn(AbortSignal, 'timeout');
  const answer = askTelegram(server.services.settings, z.unknown(), 'getMe', {});
  const [milliseconds] = patience.mock.lastCall ?? [];
  patience.mockRestore();
  await answer;
  expect(milliseconds).toBeGreaterThan(held * 1000);
});

test.each([
  ['mandar la propuesta a Acme viernes', 'mandar la propuesta a Acme', '2027-01-08'],
  ['mandar la propuesta para el viernes', 'mandar la propuesta', '2027-01-08'],
  ['revisar lo del viernes con Ana', 'revisar lo del viernes con Ana', '2027-01-08'],
  ['comprar pan', 'comprar pan', null],
])('%j is a task called %j for %j', (text, title, due_date) => {
  expect(taskIn(text, '2027-01-04')).toEqual({ title, due_date });
});
