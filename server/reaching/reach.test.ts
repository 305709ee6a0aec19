import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { lettersTo } from '../testing/outbox';
import { listenTo, openPage, subscribed } from '../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import type { PushMessage, Subscription } from './push';
import { type News, reach } from './reach';

let server: TestServer;
let ana: TestPerson;
const posted: [Subscription, PushMessage][] = [];

beforeAll(async () => {
  server = await startTestServer();
  vi.spyOn(server.services.push, 'send').mockImplementation(async (to, message) => {
    posted.push([to, message]);
    return to.endpoint.endsWith('gone') ? 'gone' : 'sent';
  });
});
afterAll(() => server.stop());
beforeEach(async () => {
  posted.length = 0;
  ana = await server.person();
});

const reminder: News = {
  kind: 'reminder',
  say: (language) => ({ title: language === 'en' ? 'Reminder' : 'Recordatorio', body: 'Llamar' }),
  query: 'tab=dailynotes&date=2026-03-11',
};

const browser = (identity: string) => ({
  kind: 'web',
  identity,
  platform: 'web',
  timezone: 'America/Montevideo',
  keys: { p256dh: 'B'.repeat(87), auth: 'a'.repeat(22) },
});

test('whoever has nothing open gets a letter that leads to the same place', async () => {
  const sent = vi.spyOn(server.services.mailer, 'send');
  expect(await reach(server.services, ana.id, reminder)).toBe('mail');
  const [mail] = await lettersTo(server, ana.email);
  expect(sent).toHaveBeenCalledWith(
    expect.objectContaining({ subject: 'Recordatorio: Llamar', to: ana.email }),
  );
  expect(mail).toContain('/workspace?tab=dailynotes&date=2026-03-11');
});

test('an open page is told, and no letter follows', async () => {
  const page = await openPage(server, ana);
  const heard = await listenTo(page, `user-notify-${ana.id}`);
  expect(await reach(server.services, ana.id, reminder)).toBe('page');
  await vi.waitFor(() =>
    expect(heard).toMatchObject([
      { event: 'reminder', payload: { aviso: { titulo: 'Recordatorio', cuerpo: 'Llamar' } } },
    ]),
  );
  expect(await lettersTo(server, ana.email)).toEqual([]);
  await page.removeAllChannels();
});

test('what a page tells by itself goes to no device while somebody looks at one', async () => {
  await ana.call('register-push-device', browser('https://push.example/desk'));
  const news: News = { ...reminder, kind: 'recap_ready', pagesFirst: 'in view' };
  const page = await openPage(server, ana);
  const channel = page.channel(`user-notify-${ana.id}`, { config: { private: true } });
  await subscribed(channel);
  const look = async (a_la_vista: boolean) => {
    await channel.track({ a_la_vista });
    return reach(server.services, ana.id, news);
  };
  expect([await look(true), await look(false)]).toEqual(['page', 'push']);
  expect(posted).toHaveLength(1);
  await page.removeAllChannels();
});

test('what pages show as a card goes to a device only where no page is open', async () => {
  await ana.call('register-push-device', browser('https://push.example/phone'));
  const news: News = { ...reminder, kind: 'task-created', pagesFirst: 'open' };
  const page = await openPage(server, ana);
  await listenTo(page, `user-notify-${ana.id}`);
  expect(await reach(server.services, ana.id, news)).toBe('page');
  await page.removeAllChannels();
  expect(await reach(server.services, ana.id, news)).toBe('push');
  expect(posted).toHaveLength(1);
});

test('a device is told for as long as the session lasts that registered it', async () => {
  await ana.call('register-push-device', browser('https://push.example/ana'));
  expect(await reach(server.services, ana.id, reminder)).toBe('push');
  expect(posted).toMatchObject([[{ endpoint: 'https://push.example/ana' }, { body: 'Llamar' }]]);

  await ana.call('auth-logout', { token: ana.token });
  expect(await reach(server.services, ana.id, reminder)).toBe('mail');
  expect(posted).toHaveLength(1);
});

test('a browser that changes hands tells its new user alone; one that is gone is forgotten', async () => {
  const zoe = await server.person('zoe');
  for (const person of [ana, zoe]) {
    await person.call('register-push-device', browser('https://push.example/shared'));
  }
  await ana.call('register-push-device', browser('https://push.example/gone'));
  expect(await reach(server.services, ana.id, reminder)).toBe('mail');
  expect(await reach(server.services, ana.id, reminder)).toBe('mail');
  expect(await reach(server.services, zoe.id, reminder)).toBe('push');
  expect(posted.map(([{ endpoint }]) => endpoint.split('/').at(-1))).toEqual(['gone', 'shared']);
});

test('what somebody switched off reaches them by no way', async () => {
  await ana.call('update-user-profile', { notification_prefs: { reminders: false } }, 'PUT');
  expect(await reach(server.services, ana.id, reminder)).toBeNull();
  expect(await lettersTo(server, ana.email)).toEqual([]);
});

test.each(['http://push.example/x', 'https://127.0.0.1/x', 'https://[::1]/x', 'nothing'])(
  'the server posts to no such address: %s',
  async (identity) => {
    expect((await ana.call('register-push-device', browser(identity))).status).toBe(400);
  },
);

test('who never chose a language is written to in that of their last page', async () => {
  const eve = await server.person('eve');
  await eve.call('registrar-plataforma', { plataforma: 'web_escritorio', idioma: 'en' });
  expect(await reach(server.services, eve.id, reminder)).toBe('mail');
  expect((await lettersTo(server, eve.email))[0]).toContain('Reminder');
  await eve.call('update-user-profile', { language: 'es' }, 'PUT');
  await reach(server.services, eve.id, reminder);
  expect((await lettersTo(server, eve.email)).at(-1)).toContain('Recordatorio');
});
