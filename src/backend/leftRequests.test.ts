// @vitest-environment jsdom
import { IDBFactory, IDBKeyRange } from 'fake-indexeddb';
import { beforeEach, expect, test, vi } from 'vitest';
import { type Answer, type Call, fakeBackend, tokenFor } from './testing/fakeBackend';

const held: { name: string; page: number }[] = [];
let pages = 0;
let isOnline = false;
let calls: Call[];

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  localStorage.clear();
  localStorage.setItem('authUser', JSON.stringify({ id: 'ana' }));
  localStorage.setItem('authToken', tokenFor(3600));
  held.length = 0;
  vi.stubGlobal('indexedDB', new IDBFactory());
  vi.stubGlobal('IDBKeyRange', IDBKeyRange);
  isOnline = false;
  const answer = ({ body }: Call): Answer => {
    if (!isOnline) throw new TypeError('Failed to fetch');
    return body.title === 'Ajena' ? { status: 403, body: { error: 'No' } } : { body: { data: {} } };
  };
  ({ calls } = fakeBackend({ '*': answer }));
});

/** With its own modules, until it dies. */
async function openPage() {
  const page = ++pages;
  vi.resetModules();
  const locks = {
    async request(name: string, act: () => Promise<unknown>) {
      const lock = { name, page };
      held.push(lock);
      return act().finally(() => held.splice(held.indexOf(lock), 1));
    },
    query: async () => ({ held }),
  };
  vi.stubGlobal('navigator', { locks });
  const [{ updateTaskTitle, createTask }, { sendLeftRequests }] = await Promise.all([
    import('./calls/tasks'),
    import('./leftRequests'),
  ]);
  return {
    rename: (title: string) => void updateTaskTitle(7, 'w', title).catch(() => {}),
    create: (title: string) => void createTask('w', { title }).catch(() => {}),
    sendLeftRequests,
    die() {
      for (const lock of held.filter((each) => each.page === page)) {
        held.splice(held.indexOf(lock), 1);
      }
    },
  };
}

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

test('what a page had no answer to, or still held back, is sent by the next one in its order', async () => {
  const first = await openPage();
  first.rename('Uno');
  first.create('Otra');
  first.rename('Dos');
  await pause(600);
  const asked = calls[0]?.body.request_id;
  const second = await openPage();
  isOnline = true;
  calls.length = 0;
  // The page is still there: it sends them itself.
  expect(await second.sendLeftRequests()).toEqual({ left: 0, lost: 0 });

  first.die();
  const third = await openPage();
  expect(await third.sendLeftRequests()).toEqual({ left: 3, lost: 0 });
  const sent = calls.map(({ body }) => body);
  const titles = sent.map(({ title }) => title);
  expect(new Set(titles)).toEqual(new Set(['Uno', 'Otra', 'Dos']));
  expect(titles.lastIndexOf('Dos')).toBeGreaterThan(titles.indexOf('Uno'));
  expect(sent.find(({ title }) => title === 'Uno')?.request_id).toBe(asked);
  expect(await (await openPage()).sendLeftRequests()).toEqual({ left: 0, lost: 0 });
});

test('what the server refuses by then is told, and not sent again', async () => {
  const first = await openPage();
  first.create('Ajena');
  await pause(600);
  first.die();
  isOnline = true;
  const next = await openPage();
  expect(await next.sendLeftRequests()).toEqual({ left: 1, lost: 1 });
  expect(await next.sendLeftRequests()).toEqual({ left: 0, lost: 0 });
});
