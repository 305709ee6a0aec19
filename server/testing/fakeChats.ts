import { createHmac, randomUUID } from 'node:crypto';
import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { vi } from 'vitest';
import type { MessagingChannel } from '../../src/records/messaging';
import type { Settings } from '../settings';

export interface FakeChat {
  /** What the bot said, to whom. */
  said: { account: string; text: string }[];
  /** Something else than text where there is none. */
  send(text: string | null): Promise<unknown>;
}

interface FakeTelegram extends FakeChat {
  /** For how many seconds the bot wants its question for news held open. */
  held: number;
  /** Tells everything from this message on once more, as after an answer that got lost. */
  again: number;
}

interface FakeWhatsApp extends FakeChat {
  /** Calls the server with these news, twice at once, and answers how it took them. */
  call(value: object, more?: { signature?: string; phoneId?: string }): Promise<number[]>;
  /** Its clock: a day after somebody wrote it takes texts for them, and loses them. */
  now: number;
  /** Whether it tells of a lost text before it has answered who sent it, or some time later. */
  tellsLossFirst: boolean;
}

/** What becomes of a text: nothing hears it, or only its answer gets lost. */
type Trouble = 'away' | 'lost answer' | null;

export interface FakeChats extends Record<MessagingChannel, FakeChat> {
  settings: Partial<Settings>;
  telegram: FakeTelegram;
  whatsapp: FakeWhatsApp;
  /** Where WhatsApp finds the server. */
  serverUrl: string;
  trouble: Trouble;
  stop(): void;
}

export const APP_SECRET = 'a secret of the app';
export const USER_ID = 'UY.1502576394655843';
const PHONE_ID = '106540352242922';
const DAY = 86_400_000;

/** Writes to the bot, and answers what it says. */
export async function write(chat: FakeChat, text: string | null): Promise<string> {
  const before = chat.said.length;
  await chat.send(text);
  await vi.waitFor(() => expectMore(chat, before), 5000);
  return chat.said.at(-1)?.text ?? '';
}

function expectMore({ said }: FakeChat, before: number): void {
  if (said.length <= before) throw new Error('The bot says nothing');
}

/** Telegram and WhatsApp as far as a bot has to do with them. */
export async function startFakeChats(): Promise<FakeChats> {
  const http = createServer(async (request, response) => {
    const fields = await fieldsOf(request);
    const path = request.url ?? '';
    const isSaid = /(?:sendMessage|messages)$/.test(path);
    if (isSaid && chats.trouble === 'away') {
      response.writeHead(502).end('<h1>Bad gateway</h1>');
      return;
    }
    const answer = path.startsWith('/bot')
      ? await telegram.answer(path.split('/').at(-1), fields)
      : await whatsapp.answer(request, fields);
    if (isSaid && chats.trouble) {
      response.destroy();
      return;
    }
    response.writeHead('error' in answer ? 400 : 200).end(JSON.stringify(answer));
  });
  await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
  const address = `http://127.0.0.1:${(http.address() as AddressInfo).port}`;

  const telegram = fakeTelegram();
  const chats = {
    telegram,
    serverUrl: '',
    trouble: null as Trouble,
    settings: {
      telegramToken: '1:x',
      telegramUrl: address,
      whatsapp: {
        url: `${address}/v25.0`,
        token: 'wa-token',
        phoneId: PHONE_ID,
        appSecret: APP_SECRET,
        verifyToken: 'verify me',
        reminderTemplate: null,
      },
    },
    stop() {
      http.closeAllConnections();
      http.close();
    },
  };
  const whatsapp = fakeWhatsApp(chats);
  return Object.assign(chats, { whatsapp });
}

// biome-ignore lint/suspicious/noExplicitAny: whatever the bot sends.
type Sent = any;

async function fieldsOf(request: IncomingMessage): Promise<Sent> {
  let text = '';
  for await (const part of request) text += part;
  return text ? JSON.parse(text) : {};
}

function fakeTelegram() {
  const written: { update_id: number; message: object }[] = [];
  const waiting: (() => void)[] = [];
  const fake = {
    said: [] as FakeChat['said'],
    held: 0,
    again: 0,
    async send(text: string | null) {
      const from = { first_name: 'Bruno', username: 'bruno', language_code: 'es' };
      const date = Math.floor(Date.now() / 1000);
      const message = { date, chat: { id: 7, type: 'private' }, from, ...(text ? { text } : {}) };
      written.push({ update_id: written.length + 1, message });
      for (const tell of waiting.splice(0)) tell();
    },
    async answer(method: string | undefined, fields: Sent) {
      const reply = (result: unknown) => ({ ok: true, result });
      if (method === 'getMe') return reply({ username: 'quorvanelle_bot' });
      if (method === 'sendMessage') {
        fake.said.push({ account: fields.chat_id, text: fields.text });
        return reply({});
      }
      fake.held = fields.timeout;
      const news = () => written.filter(({ update_id: id }) => id >= fields.offset);
      if (news().length === 0) await new Promise<void>((resolve) => waiting.push(resolve));
      const all = fake.again ? written.filter(({ update_id: id }) => id >= fake.again) : news();
      fake.again = 0;
      return reply(all);
    },
  };
  return fake;
}

function fakeWhatsApp(chats: { serverUrl: string }) {
  let lastWritten = 0;
  const lose = (id: string) =>
    fake.call({ statuses: [{ id, status: 'failed', errors: [{ code: 131047, title: 'Late' }] }] });
  const fake = {
    said: [] as FakeChat['said'],
    now: Date.now(),
    tellsLossFirst: false,
    async send(text: string | null) {
      lastWritten = fake.now;
      const what = text === null ? { type: 'audio' } : { type: 'text', text: { body: text } };
      const from = { from: '59899123456', from_user_id: USER_ID };
      const timestamp = `${Math.floor(Date.now() / 1000)}`;
      return fake.call({
        contacts: [{ profile: { name: 'Ana, the boss' }, user_id: USER_ID, wa_id: from.from }],
        messages: [{ id: `wamid.${randomUUID()}`, timestamp, ...from, ...what }],
      });
    },
    async call(
      value: object,
      { signature, phoneId = PHONE_ID }: Parameters<FakeWhatsApp['call']>[1] = {},
    ) {
      const metadata = { phone_number_id: phoneId };
      const changes = [{ field: 'messages', value: { metadata, ...value } }];
      const body = JSON.stringify({ object: 'x', entry: [{ id: '1', changes }] });
      const right = `sha256=${createHmac('sha256', APP_SECRET).update(body).digest('hex')}`;
      const headers = { 'x-hub-signature-256': signature ?? right };
      const address = `${chats.serverUrl}/api/whatsapp`;
      const replies = [1, 2].map(() => fetch(address, { method: 'POST', headers, body }));
      return (await Promise.all(replies)).map(({ status }) => status);
    },
    async answer({ url = '', headers }: IncomingMessage, fields: Sent) {
      const error = {
        code: 190,
        type: 'OAuthException',
        message: `Malformed ${headers.authorization}`,
      };
      if (headers.authorization !== 'Bearer wa-token') return { error };
      if (url.endsWith('?fields=display_phone_number'))
        return { display_phone_number: '+598 2 900 1234' };
      const text = fields.text?.body ?? fields.template.components[0].parameters[0].text;
      const id = `wamid.${randomUUID()}`;
      const isLost = fields.type === 'text' && fake.now - lastWritten > DAY;
      if (!isLost) {
        fake.said.push({ account: fields.recipient, text });
        const { biz_opaque_callback_data } = fields;
        void fake.call({ statuses: [{ id, status: 'sent', biz_opaque_callback_data }] });
      }
      if (isLost && fake.tellsLossFirst) await lose(id);
      else if (isLost) setTimeout(() => lose(id), 200);
      return { messages: [{ id }] };
    },
  };
  return fake;
}
