// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { type Answer, type Call, fakeBackend, tokenFor } from './testing/fakeBackend';
import { fakeBrowser } from './testing/fakeBrowser';

let browser: ReturnType<typeof fakeBrowser>;
let isOnline: boolean;
let calls: Call[];

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  browser = fakeBrowser();
  localStorage.setItem('authUser', JSON.stringify({ id: 'ana' }));
  localStorage.setItem('authToken', tokenFor(3600));
  isOnline = false;
  const answer = ({ body }: Call): Answer => {
    if (!isOnline) throw new TypeError('Failed to fetch');
    const isRefused = body.title === 'Ajena';
    return isRefused ? { status: 403, body: { error: 'No' } } : { body: { data: { id: 31 } } };
  };
  ({ calls } = fakeBackend({ '*': answer }));
});

const openPage = () =>
  browser.open(async () => {
    const { updateTaskTitle, createTask } = await import('./calls/tasks');
    const { sendLeftRequests } = await import('./leftRequests');
    const { makeHere, newIdHere } = await import('./madeHere');
    const { forgetTypedTexts } = await import('./typedText');
    const { leftTexts, openTypedText } = await import('./typedText/open');
    return {
      rename: (title: string) => void updateTaskTitle(7, 'w', title).catch(() => {}),
      create(title: string) {
        const id = newIdHere();
        void makeHere(id, () => createTask('w', { title })).catch(() => {});
        return (next: string) => void updateTaskTitle(id, 'w', next).catch(() => {});
      },
      sendLeftRequests,
      openText() {
        openTypedText('nota', '');
        return leftTexts();
      },
      signOut: forgetTypedTexts,
    };
  });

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

  first.crash();
  // Whoever goes on writing in another page doesn't keep them from the next one.
  await second.openText();
  const third = await openPage();
  expect(await third.sendLeftRequests()).toEqual({ left: 3, lost: 0 });
  const sent = calls.map(({ body }) => body);
  const titles = sent.map(({ title }) => title);
  expect(new Set(titles)).toEqual(new Set(['Uno', 'Otra', 'Dos']));
  expect(titles.lastIndexOf('Dos')).toBeGreaterThan(titles.indexOf('Uno'));
  expect(sent.find(({ title }) => title === 'Uno')?.request_id).toBe(asked);
  expect(await (await openPage()).sendLeftRequests()).toEqual({ left: 0, lost: 0 });
});

test('what was made there is changed under the id that the server gives it', async () => {
  const first = await openPage();
  const rename = first.create('Nueva');
  rename('Uno');
  rename('Dos');
  await pause(600);
  first.crash();
  const second = await openPage();
  const sending = second.sendLeftRequests();
  await pause(100);
  calls.length = 0;
  isOnline = true;
  expect(await sending).toEqual({ left: 3, lost: 0 });
  expect(calls.map(({ body }) => [body.title, body.task_id])).toEqual([
    ['Nueva', undefined],
    ['Uno', 31],
    ['Dos', 31],
  ]);
});

test('what made it is asked again where the page died between the two answers', async () => {
  const first = await openPage();
  const rename = first.create('Nueva');
  rename('Uno');
  await pause(600);
  isOnline = true;
  fakeBackend({
    'create-task': () => ({ body: { data: { id: 31 } } }),
    '*': () => new Promise(() => {}),
  });
  window.dispatchEvent(new Event('online'));
  await pause(100);
  first.crash();
  const { calls: asked } = fakeBackend({ '*': () => ({ body: { data: { id: 31 } } }) });
  const second = await openPage();
  expect(await second.sendLeftRequests()).toEqual({ left: 1, lost: 0 });
  expect(asked.map(({ body }) => [body.title, body.task_id])).toEqual([
    ['Nueva', undefined],
    ['Uno', 31],
  ]);
});

test('what the server refuses by then is told, and not sent again', async () => {
  const first = await openPage();
  first.create('Ajena');
  await pause(600);
  first.crash();
  isOnline = true;
  const next = await openPage();
  expect(await next.sendLeftRequests()).toEqual({ left: 1, lost: 1 });
  expect(await next.sendLeftRequests()).toEqual({ left: 0, lost: 0 });
});

test('a token that ran out without a connection is renewed once the server is back', async () => {
  localStorage.setItem('authToken', tokenFor(-10));
  localStorage.setItem('authRefreshToken', 'old');
  const page = await openPage();
  let refreshes = 0;
  const { calls: sent } = fakeBackend({
    'auth-refresh'() {
      refreshes += 1;
      if (refreshes === 1) throw new TypeError('Failed to fetch');
      return { body: { jwt: tokenFor(3600), refresh_token: 'new' } };
    },
    '*': ({ token }) =>
      token === localStorage.getItem('authToken') && refreshes > 1
        ? { body: { data: {} } }
        : { status: 401, body: { error: 'JWT expired' } },
  });
  page.rename('Uno');
  await vi.waitFor(
    () => expect(sent.filter(({ name }) => name === 'update-task')).toHaveLength(3),
    3000,
  );
  expect(await (await openPage()).sendLeftRequests()).toEqual({ left: 0, lost: 0 });
});

test('what a session that has ended left undone waits for its person, unless they signed out', async () => {
  const answer = () => ({ status: 401, body: { error: 'Invalid JWT' } });
  fakeBackend({ '*': answer });
  const page = await openPage();
  page.rename('Uno');
  await pause(100);
  localStorage.setItem('authUser', JSON.stringify({ id: 'beto' }));
  expect(await page.sendLeftRequests()).toEqual({ left: 0, lost: 0 });
  localStorage.setItem('authUser', JSON.stringify({ id: 'ana' }));
  const { calls: sent } = fakeBackend({ '*': () => ({ body: { data: {} } }) });
  expect(await page.sendLeftRequests()).toEqual({ left: 1, lost: 0 });
  expect(sent.map(({ body }) => body.title)).toEqual(['Uno']);

  fakeBackend({ '*': () => pause(100).then(answer) });
  page.rename('Dos');
  page.signOut();
  await pause(300);
  expect(await page.sendLeftRequests()).toEqual({ left: 0, lost: 0 });
});
