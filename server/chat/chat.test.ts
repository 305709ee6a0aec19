import { once } from 'node:events';
import { request } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { z } from 'zod';
import { isoDay } from '../../src/records/days';
import type { MessagingChannel } from '../../src/records/messaging';
import { sql } from '../database/sql';
import { chatMessages } from '../jobs/chat-messages';
import { letters } from '../jobs/letters';
import { type News, reach } from '../reaching/reach';
import { type FakeChats, startFakeChats, USER_ID, write } from '../testing/fakeChats';
import { lettersTo } from '../testing/outbox';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { taskIn } from './answer';
import { sayable } from './channel';
import { answerLeft } from './hear';
import { askTelegram } from './telegram';
import { tellInChats } from './tell';

let server: TestServer;
let team: Team;
let chats: FakeChats;

beforeAll(async () => {
  chats = await startFakeChats();
  server = await startTestServer(chats.settings);
  chats.serverUrl = server.url;
});
afterAll(async () => {
  await server.stop();
  chats.stop();
});
beforeEach(async () => {
  team = await makeTeam(server);
  await server.services.db.run(sql`delete from chat_links`);
});

const reminder: News = {
  kind: 'reminder',
  query: 'x',
  say: () => ({ title: 'Aviso', body: 'Llamar' }),
};

/** Links a chat of Bruno's by the code that it is told. */
async function linked(channel: MessagingChannel) {
  const { bruno, workspaceId: workspace_id } = team;
  const code = /código es (\d{6})/.exec(await write(chats[channel], 'hola'))?.[1];
  await bruno.call('messaging-link', { action: 'verify', channel, code, workspace_id });
}

test.each([
  ['telegram', '@bruno', 'https://t.me/quorvanelle_bot', '@quorvanelle_bot'],
  ['whatsapp', '+59899123456', 'https://wa.me/59829001234', '+598 2 900 1234'],
] as const)(
  '%s: whoever is not known gets a code and nothing else; linked, what they write is theirs',
  async (channel, account, deepLink, botHandle) => {
    const { bruno, workspaceId } = team;
    const { db } = server.services;
    const chat = chats[channel];
    const say = (text: string) => write(chat, text);
    const link = async (fields: object) => bruno.call('messaging-link', { channel, ...fields });
    const tasks = () =>
      db.many(sql`
      select title, due_date, source_type, created_by from tasks where workspace_id = ${workspaceId}`);

    const code = /código es (\d{6})/.exec(await say('tarea robar'))?.[1];
    expect(await db.many(sql`select id from tasks where title = 'robar'`)).toEqual([]);
    const verify = { action: 'verify', workspace_id: workspaceId };
    expect((await link({ ...verify, code: 'XXXXXX' })).status).toBe(400);
    // Whoever got the code in a link sees first whose chat it is, and nothing is linked by that.
    const lookUp = (code = '', of = channel as string) =>
      bruno.call('messaging-code', { channel: of, code });
    expect((await lookUp(code)).body.data).toEqual({ account });
    expect((await lookUp('1')).status).toBe(400);
    const other = channel === 'telegram' ? 'whatsapp' : 'telegram';
    expect((await lookUp(code, other)).status).toBe(400);
    const state = { configured: true, linked: true, account, workspaceId, deepLink, botHandle };
    expect((await link({ ...verify, code })).body.data[channel]).toMatchObject(state);
    expect((await link({ ...verify, code })).status).toBe(400);

    const today = isoDay();
    expect(await say('llamar a Beta')).toContain('✓ Quedó en tu nota de hoy');
    expect(await say('tarea mandar la propuesta hoy')).toContain(`mandar la propuesta (${today})`);
    expect(await tasks()).toEqual([
      {
        title: 'mandar la propuesta',
        due_date: today,
        source_type: channel,
        created_by: bruno.id,
      },
    ]);
    expect(await say('Hoy')).toContain('• mandar la propuesta');
    expect(await say('buscar propuesta')).toContain('• mandar la propuesta');
    expect(await write(chat, null)).toBe('Por ahora leo sólo texto.');

    expect(await say('? qué pasó')).toContain('no tiene un modelo de lenguaje');
    await bruno.call('update-user-profile', { language: 'en' }, 'PUT');
    expect(await say('? what happened')).toContain('has no language model');
    await bruno.call('update-user-profile', { language: 'es' }, 'PUT');

    expect(await reach(server.services, bruno.id, reminder)).toBe('chat');
    expect(chat.said.at(-1)?.text).toContain('Aviso\nLlamar');

    await db.run(sql`delete from workspace_members where user_id = ${bruno.id}`);
    expect(await say('otra cosa')).toContain('No tenés acceso');
    expect((await link({ action: 'unlink' })).body.data[channel].linked).toBe(false);
    expect(await say('hola')).toContain('Tu código es');

    // WhatsApp tells everything twice at once.
    const note = await db.one<{ content: string }>(sql`
    select content from daily_notes where workspace_id = ${workspaceId}`);
    expect(note.content.match(/llamar a Beta/g)).toHaveLength(1);
    expect(note.content).toContain(`{"type":"sourceref","props":{"channel":"${channel}"}}`);
    expect(await tasks()).toHaveLength(1);
  },
);

test('what Telegram tells again is answered once', async () => {
  const { telegram } = chats;
  telegram.again = 1;
  const before = telegram.said.length;
  await write(telegram, 'hola');
  await write(telegram, 'hola');
  expect(telegram.said).toHaveLength(before + 2);
});

test('the bot waits for longer than Telegram holds its question while nobody writes', async () => {
  await vi.waitFor(() => expect(chats.telegram.held).toBeGreaterThan(0), 5000);
  const patience = vi.spyOn(AbortSignal, 'timeout');
  const answer = askTelegram(server.services.settings, z.unknown(), 'getMe', {});
  const [milliseconds] = patience.mock.lastCall ?? [];
  patience.mockRestore();
  await answer;
  expect(milliseconds).toBeGreaterThan(chats.telegram.held * 1000);
});

test('what a server that died had noted down is answered by the next one, once and in its order', async () => {
  await linked('whatsapp');
  const { db } = server.services;
  await db.run(sql`
    insert into chat_messages (channel, id, account, name, text, written_at, alive_at)
    select 'whatsapp', text, ${USER_ID}, '', text, now(), now() - interval '1 minute'
    from unnest(array['primero', 'segundo']) as text`);
  const stopping = new AbortController().signal;
  await Promise.all([1, 2].map(() => answerLeft(server.services, stopping)));
  const { content } = await db.one<{ content: string }>(sql`
    select content from daily_notes where workspace_id = ${team.workspaceId}`);
  expect(content.match(/primero|segundo/g)).toEqual(['primero', 'segundo']);
});

describe.each(['telegram', 'whatsapp'] as const)('while %s is away', (channel) => {
  afterEach(() => {
    chats.trouble = null;
  });
  const waiting = () =>
    server.services.db.many(sql`select from waiting_letters where mail ->> 'channel' = ${channel}`);
  const aMinutePasses = async () => {
    const { db } = server.services;
    await db.run(sql`update waiting_letters set next_try_at = next_try_at - interval '61 seconds'`);
    await db.run(sql`update chat_messages set alive_at = alive_at - interval '61 seconds'`);
    const signal = new AbortController().signal;
    for (const job of [letters, letters, chatMessages]) {
      await job.run(server.services, new Date(), signal);
    }
  };
  const heard = (text: string) => chats[channel].said.filter((each) => each.text.includes(text));

  test('what somebody writes is done at once, and answered once when it is back', async () => {
    await linked(channel);
    chats.trouble = 'away';
    await chats[channel].send('tarea pintar el portón');
    await vi.waitFor(async () => expect(await waiting()).toHaveLength(1));
    await aMinutePasses();
    expect(heard('portón')).toHaveLength(0);
    chats.trouble = null;
    await aMinutePasses();
    await aMinutePasses();
    expect(heard('portón')).toHaveLength(1);
    const tasks = await server.services.db.many(sql`
      select from tasks where title = 'pintar el portón' and workspace_id = ${team.workspaceId}`);
    expect(tasks).toHaveLength(1);
  });

  test('whoever isn’t known is told a code that is good when it is back', async () => {
    const { db } = server.services;
    chats.trouble = 'away';
    await chats[channel].send('hola');
    const written = sql`select from chat_messages where not is_answered and attempts = 0`;
    await vi.waitFor(async () => expect(await db.many(written)).toHaveLength(1));
    expect(await waiting()).toEqual([]);
    chats.trouble = null;
    const before = chats[channel].said.length;
    await aMinutePasses();
    await aMinutePasses();
    expect(chats[channel].said.slice(before)).toHaveLength(1);
    const code = /código es (\d{6})/.exec(chats[channel].said.at(-1)?.text ?? '')?.[1] ?? '';
    expect((await team.bruno.call('messaging-code', { channel, code })).status).toBe(200);
  });
});

test('what WhatsApp took isn’t said again where only its answer got lost', async () => {
  await linked('whatsapp');
  chats.trouble = 'lost answer';
  const { said } = chats.whatsapp;
  const before = said.length;
  await chats.whatsapp.send('hoy');
  await vi.waitFor(() => expect(said).toHaveLength(before + 1));
  chats.trouble = null;
  await vi.waitFor(async () =>
    expect(await server.services.db.many(sql`select from waiting_letters`)).toEqual([]),
  );
});

test('WhatsApp is told its challenge, and only by whoever knows the token', async () => {
  const ask = async (token: string) => {
    const query = new URLSearchParams({
      'hub.mode': 'subscribe',
      'hub.verify_token': token,
      'hub.challenge': '1158201444',
    });
    const reply = await fetch(`${server.url}/api/whatsapp?${query}`);
    return [reply.status, await reply.text()];
  };
  expect(await ask('verify me')).toEqual([200, '1158201444']);
  expect(await ask('verify you')).toEqual([403, '']);
});

const from = { id: 'x', from_user_id: USER_ID, timestamp: '1700000000' };
const words = { ...from, type: 'text', text: { body: 'hola' } };

test.each<[string, number, object, object]>([
  ['without a signature', 401, words, { signature: '' }],
  ['with another signature', 401, words, { signature: `sha256=${'0'.repeat(64)}` }],
  ['for another number', 200, words, { phoneId: '1' }],
  ['in a group', 200, { ...words, group_id: 'g' }, {}],
  ['as a reaction', 200, { ...from, type: 'reaction', reaction: { emoji: '👍' } }, {}],
  ['by the service itself', 200, { ...from, type: 'system', system: { body: 'x' } }, {}],
])('what is written %s is answered with %i and left alone', async (_, status, message, more) => {
  expect(await chats.whatsapp.call({ messages: [message] }, more)).toEqual([status, status]);
  expect(await server.services.db.many(sql`select from chat_messages where id = 'x'`)).toEqual([]);
});

test('whoever hides their number is known by their user name, and never by a name that anybody can take', async () => {
  const profile = { name: 'Ana', username: 'bruno.uy' };
  const message = { ...words, id: 'hidden', from_user_id: 'UY.1' };
  // It sends up to 3 MB at once, and things that nobody here has heard of.
  const others = ['x'.repeat(3_000_000)];
  const contacts = [{ user_id: 'UY.1', profile }];
  await chats.whatsapp.call({ contacts, messages: [...others, message] });
  const told = sql`select name from chat_codes where account = 'UY.1'`;
  await vi.waitFor(async () =>
    expect(await server.services.db.maybe(told)).toEqual({ name: '@bruno.uy' }),
  );
});

test('a heap of messages is answered by few at a time', async () => {
  const run = vi.spyOn(server.services.background, 'run');
  const { said } = chats.whatsapp;
  const before = said.length;
  const messages = Array.from({ length: 30 }, (_, at) => ({
    ...words,
    id: `heap ${at}`,
    from_user_id: `UY.1${at}`,
  }));
  await chats.whatsapp.call({ messages });
  await vi.waitFor(() => expect(said.length - before).toBe(30), 10_000);
  expect(run.mock.calls.filter(([label]) => label === 'chat')).toHaveLength(10);
  run.mockRestore();
});

test('of large calls, which anybody may begin, few are read at a time', async () => {
  const headers = { 'x-hub-signature-256': 'x', 'content-length': 1_000_000 };
  const address = `${server.url}/api/whatsapp`;
  const begun = Array.from({ length: 6 }, () => request(address, { method: 'POST', headers }));
  const answered = begun.map((call) => once(call, 'response'));
  for (const call of begun) call.write('x');
  const [answer] = await Promise.race(answered);
  expect(answer.statusCode).toBe(503);
  expect(await chats.whatsapp.call({})).toEqual([200, 200]);
  for (const call of begun) call.destroy();
  await vi.waitFor(async () =>
    expect(await chats.whatsapp.call({ messages: ['x'.repeat(200_000)] })).toEqual([200, 200]),
  );
});

const aDayPasses = () =>
  server.services.db.run(
    sql`update chat_messages set written_at = written_at - interval '25 hours'`,
  );

test('a day after somebody wrote, reminders go by the approved text, else by mail', async () => {
  const { services } = server;
  const { bruno } = team;
  await linked('whatsapp');
  await aDayPasses();
  expect(await reach(services, bruno.id, reminder)).toBe('mail');
  const own = services.settings.whatsapp;
  if (own) own.reminderTemplate = { name: 'recordatorio', language: 'es' };
  expect(await reach(services, bruno.id, reminder)).toBe('chat');
  if (own) own.reminderTemplate = null;
  const { text } = chats.whatsapp.said.at(-1) ?? {};
  expect(text).toBe(`Aviso Llamar ${services.settings.publicUrl}/workspace?x`);
});

test.each([true, false])(
  'a reminder that WhatsApp took and lost is mailed once (told at once: %s)',
  async (atOnce) => {
    const { whatsapp } = chats;
    const { bruno } = team;
    await linked('whatsapp');
    whatsapp.tellsLossFirst = atOnce;
    whatsapp.now += 86_400_001;
    expect(await reach(server.services, bruno.id, reminder)).toBe('chat');
    await vi.waitFor(
      async () => expect(await lettersTo(server, bruno.email)).toHaveLength(1),
      5000,
    );
    // Each loss is told twice.
    await wait(300);
    expect(await lettersTo(server, bruno.email)).toHaveLength(1);
  },
);

test('a reminder goes to each chat that somebody linked', async () => {
  await linked('telegram');
  await linked('whatsapp');
  const all = [chats.telegram, chats.whatsapp];
  const before = all.map(({ said }) => said.length);
  await reach(server.services, team.bruno.id, reminder);
  expect(all.map(({ said }, index) => said.length - (before[index] ?? 0))).toEqual([1, 1]);
});

test('a refusal that names the token is logged without it', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { settings } = server.services;
  const wrong = {
    ...settings,
    whatsapp: settings.whatsapp && { ...settings.whatsapp, token: 'EAAG' },
  };
  await linked('whatsapp');
  await tellInChats({ ...server.services, settings: wrong }, team.bruno.id, 'Llamar');
  expect(log.mock.lastCall).toEqual(['[whatsapp]', 'WhatsApp refused with 190 OAuthException']);
  log.mockRestore();
});

test('a text that is too long keeps the link that it ends with, and no half of a sign', () => {
  expect(sayable(`${'a'.repeat(9)}😀${'b'.repeat(99)} https://x.uy/1`, 26)).toBe(
    'aaaaaaaaa… https://x.uy/1',
  );
});

test.each([
  ['mandar la propuesta a Acme viernes', 'mandar la propuesta a Acme', '2027-01-08'],
  ['mandar la propuesta para el viernes', 'mandar la propuesta', '2027-01-08'],
  ['revisar lo del viernes con Ana', 'revisar lo del viernes con Ana', '2027-01-08'],
  ['comprar pan', 'comprar pan', null],
])('%j is a task called %j for %j', (text, title, due_date) => {
  expect(taskIn(text, '2027-01-04')).toEqual({ title, due_date });
});
