// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { WorkspaceRecord } from '../../records/workspace';
import { eventBus } from '../events';
import { type Answer, type Call, fakeBackend, tokenFor } from '../testing/fakeBackend';
import { createWorkspaceStore } from './workspaceStore';

const DOWN = { status: 500, body: { error: 'down' } };
const workspace = (id: string) => ({ id, name: id.toUpperCase(), settings: {} }) as WorkspaceRecord;
const listOf = (...ids: string[]) => ({ body: { success: true, data: ids.map(workspace) } });
const after = (ms: number, answer: Answer) =>
  new Promise<Answer>((resolve) => setTimeout(() => resolve(answer), ms));

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

type Server = {
  list?: () => Answer | Promise<Answer>;
  read?: (call: Call) => Answer | Promise<Answer>;
};

/** A page of Ana's, with the server's list of workspaces and its answer to every other reading. */
async function openPage({
  list = () => listOf('a', 'b'),
  read = () => ({ body: {} }),
}: Server = {}) {
  fakeBackend({ 'get-user-workspaces': list, '*': read });
  const { state, actions, followSession } = createWorkspaceStore();
  const token = tokenFor(3600);
  const signIn = (userId: string | null) =>
    followSession({ userId, loading: false, getToken: () => token });
  signIn('ana');
  await pass(0);
  return { state, ...actions, signIn };
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const stored = () => localStorage.getItem('selectedWorkspaceId');

test.each([
  ['the one selected last', 'b', ['a', 'b'], 'b'],
  ['the first, when that one is gone', 'x', ['a', 'b'], 'a'],
  ['none, when there is none', 'x', [], null],
])('a page starts in %s', async (_case, before, ids, selected) => {
  localStorage.setItem('selectedWorkspaceId', before);
  const { state } = await openPage({ list: () => listOf(...ids) });
  expect(state()).toMatchObject({ selectedWorkspaceId: selected, listState: 'known' });
  expect(stored()).toBe(selected);
});

test('a list that cannot be read is not an empty one', async () => {
  let answer: Answer = DOWN;
  const page = await openPage({ list: () => answer });
  expect(page.state()).toMatchObject({ listState: 'failed', loading: false, error: 'down' });

  answer = listOf('a');
  await page.loadUserWorkspaces();
  expect(page.state()).toMatchObject({ listState: 'known', selectedWorkspaceId: 'a', error: null });

  answer = DOWN;
  await page.loadUserWorkspaces();
  expect(page.state()).toMatchObject({ listState: 'known', selectedWorkspaceId: 'a' });
  expect(page.state().userWorkspaces).toHaveLength(1);
});

test('a returning user starts with the remembered list, and stays in a new workspace', async () => {
  const first = await openPage();
  first.addWorkspaceToList(workspace('new'));
  first.switchWorkspace('new');

  const { state } = await openPage({ list: () => after(3_000, listOf('a', 'b', 'new')) });
  expect(state()).toMatchObject({ loading: false, selectedWorkspaceId: 'new' });
  await pass(3_000);
  expect(state().selectedWorkspaceId).toBe('new');
});

test('settings that were just changed are still there when the page opens again', async () => {
  const { patchWorkspaceSettings } = await openPage();
  patchWorkspaceSettings('a', { alta_app: '2027-01-01T09:00:00Z' });

  const { state } = await openPage({ list: () => after(3_000, listOf('a')) });
  expect(state().userWorkspaces[0]?.settings.alta_app).toBe('2027-01-01T09:00:00Z');
});

test('who has a workspace open that is gone is told so, and goes on in another', async () => {
  const told = vi.fn();
  const stop = eventBus.on('notice:show', told);
  let ids = ['a', 'b'];
  const page = await openPage({ list: () => listOf(...ids) });
  page.switchWorkspace('b');
  ids = ['a'];
  await page.loadUserWorkspaces({ silencioso: true });
  stop();
  expect(page.state().selectedWorkspaceId).toBe('a');
  expect(told).toHaveBeenCalledTimes(1);
});

test('a list read again does not follow the choice made in another tab', async () => {
  const page = await openPage();
  localStorage.setItem('selectedWorkspaceId', 'b');
  await page.loadUserWorkspaces({ silencioso: true });
  expect(page.state().selectedWorkspaceId).toBe('a');
});

test('a tab comes back to its own workspace, whatever another has chosen', async () => {
  const page = await openPage();
  page.switchWorkspace('a');
  localStorage.setItem('selectedWorkspaceId', 'b');
  expect((await openPage()).state().selectedWorkspaceId).toBe('a');
  sessionStorage.clear();
  localStorage.setItem('selectedWorkspaceId', 'b');
  expect((await openPage()).state().selectedWorkspaceId).toBe('b');
});

test('whoever signs in again goes on where each tab was, and elsewhere where they last were', async () => {
  const page = await openPage({ list: () => listOf('a', 'b', 'c') });
  page.switchWorkspace('b');
  localStorage.setItem('lastWorkspaceId', 'c');
  page.signIn(null);
  localStorage.removeItem('qv_workspaces_ana');
  page.signIn('ana');
  await pass(0);
  expect(page.state().selectedWorkspaceId).toBe('b');

  page.signIn(null);
  sessionStorage.clear();
  localStorage.setItem('lastWorkspaceId', 'c');
  expect((await openPage({ list: () => listOf('a', 'b', 'c') })).state().selectedWorkspaceId).toBe(
    'c',
  );
});

test('after a quick switch the first workspace’s late data counts for nothing', async () => {
  const page = await openPage({
    read: ({ body }) => (body.workspace_id === 'a' ? after(3_000, DOWN) : { body: {} }),
  });
  page.switchWorkspace('b');
  await pass(400);
  expect(page.state()).toMatchObject({ dataLoading: true, workspaceData: { workspaceId: 'b' } });
  await pass(200);
  expect(page.state().dataLoading).toBe(false);
  await pass(5_000);
  expect(page.state()).toMatchObject({ error: null, workspaceData: { workspaceId: 'b' } });
});

test('nobody waits for the list of files, which counts as unread until it is there', async () => {
  const files: Answer[] = [{ body: { data: [{ id: 7 }] } }, DOWN];
  const page = await openPage({
    read: ({ name }) =>
      name === 'get-all-files' ? after(3_000, files.shift() ?? DOWN) : { body: { data: [] } },
  });
  await pass(600);
  expect(page.state()).toMatchObject({ dataLoading: false, workspaceData: { documents: [] } });
  expect(page.state().workspaceData?.files).toBeUndefined();
  await pass(3_000);
  const read = { files: [{ id: 7 }], incompleto: false };
  expect(page.state().workspaceData).toMatchObject(read);
  void page.loadWorkspaceData('a');
  await pass(600);
  expect(page.state().workspaceData).toMatchObject(read);
  await pass(3_000);
  expect(page.state().workspaceData).toMatchObject({ files: [], incompleto: true });
});

test('a reload that answers late takes nothing back of a newer one', async () => {
  const page = await openPage();
  const answers = [after(3_000, { body: { data: [{ id: 1 }] } }), { body: { data: [] } }];
  fakeBackend({ 'get-canvases': () => answers.shift() ?? DOWN, '*': () => ({ body: {} }) });
  const slow = page.loadWorkspaceData('a');
  await page.loadWorkspaceData('a');
  await pass(3_000);
  await slow;
  expect(page.state().workspaceData?.canvases).toEqual([]);
});

test('one part that fails leaves the others; a failed reload leaves the data that is shown', async () => {
  let broken = (name: string): boolean => name === 'get-tasks';
  const page = await openPage({
    read: ({ name }) => (broken(name) ? DOWN : { body: { data: [{ id: 1 }] } }),
  });
  const shown = { incompleto: true, tasks: [], documents: [{ id: 1 }] };
  expect(page.state()).toMatchObject({ error: null, workspaceData: shown });

  broken = () => true;
  await page.loadWorkspaceData('a');
  expect(page.state()).toMatchObject({
    error: 'Failed to load workspace data',
    workspaceData: shown,
  });
});

test('a sign-out forgets everything, and what arrives after it', async () => {
  const page = await openPage({ list: () => after(1_000, listOf('a')) });
  page.signIn(null);
  await pass(2_000);
  expect(page.state()).toMatchObject({ userWorkspaces: [], selectedWorkspaceId: null });
  expect(stored()).toBeNull();
});
