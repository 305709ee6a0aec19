// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ChannelMember } from '../../backend/pageChannel';
import type { ResultadoDePush } from '../../backend/push';
import { fakeBackend } from '../../backend/testing/fakeBackend';
import { sendWindowEvent } from '../../backend/windowEvents';
import type { NotificationPrefs } from '../../records/profile';
import { render, until } from '../../ui/testing';
import { NotificacionesEnVivo } from './NotificacionesEnVivo';

const page = vi.hoisted(() => ({
  member: null as ChannelMember | null,
  prefs: {} as NotificationPrefs,
  push: { push: false } as ResultadoDePush,
  isSeen: true,
  bySystem: [] as string[],
}));
vi.mock('../../backend/session', () => ({
  useAuth: () => ({ user: { id: 'ana' }, getToken: () => 't' }),
}));
vi.mock('../../backend/workspace', () => ({
  useWorkspace: () => ({
    selectedWorkspaceId: 'n',
    userWorkspaces: [
      { id: 'n', name: 'Norte' },
      { id: 's', name: 'Sur' },
    ],
  }),
}));
vi.mock('../../backend/calls/workspaces', () => ({
  getUserProfile: async () => ({ notification_prefs: page.prefs }),
}));
vi.mock('../../backend/pageChannel', () => ({
  enterChannel(_: string, member: ChannelMember) {
    page.member = member;
    return { leave() {} };
  },
}));
vi.mock('../../backend/push', () => ({
  registrarPush: async () => page.push,
  avisosAhoraNo: () => false,
  avisarQueSeVe: () => () => {},
  esEscritorio: () => false,
  appALaVista: () => page.isSeen,
  seVeEnAlgunaPestania: async () => page.isSeen,
  mostrarAvisoDelSistema: (title: string) => page.bySystem.push(title) > 0,
}));

beforeEach(() => {
  Object.assign(page, { prefs: {}, push: { push: false }, isSeen: true, bySystem: [] });
});

async function after(event: string, payload: object): Promise<string> {
  render(<NotificacionesEnVivo />);
  await act(async () => {});
  await act(async () => page.member?.hear(event, payload));
  return [...document.querySelectorAll('[role=status]')].at(-1)?.textContent ?? '';
}

const task = { workspaceId: 's', taskId: 4, title: 'Llamar', person: 'Ana' };
const reminder = { aviso: { titulo: 'Llamar a Beto' }, por_push: true };

test('a task of another workspace says of which, also outside of the page', async () => {
  expect(await after('task-created', task)).toMatch(/Llamar.*Sur.*Ana/);
  page.isSeen = false;
  await after('task-created', task);
  expect(page.bySystem).toEqual([expect.stringMatching(/ · Sur$/)]);
});

test('what the person switched off shows nowhere', async () => {
  page.prefs = { tasks: false };
  expect(await after('task-created', task)).toBe('');
  expect(await after('doc-shared', { name: 'Plan', document_id: 1 })).toContain('Plan');
});

test.each([
  ['reaches this page by push messages', { push: true }, {}, 0],
  ['can reach no push service', { push: false }, {}, 1],
  ['was taken by none', { push: true }, { por_push: false }, 1],
])('a reminder that %s is told once', async (_, push, fields, shown) => {
  page.push = push;
  const text = await after('reminder', { ...reminder, ...fields });
  expect(text.split('Llamar a Beto')).toHaveLength(shown + 1);
});

test('a recap that is ready is told unless this page tells of its summary by itself', async () => {
  const ready = (meeting_id: number) => ({
    aviso: { titulo: 'Recap listo' },
    por_push: false,
    meeting_id,
  });
  expect(await after('recap_ready', ready(1))).toContain('Recap listo');
  sendWindowEvent('qv:summary-start', { meetingId: 1 });
  const shown = [...document.querySelectorAll('[role=status]')].at(-1);
  await act(async () => page.member?.hear('recap_ready', ready(1)));
  expect(shown?.textContent?.match(/Recap listo/g)).toHaveLength(1);
  await act(async () => page.member?.hear('recap_ready', ready(2)));
  expect(shown?.textContent?.match(/Recap listo/g)).toHaveLength(2);
});

test('what somebody shares says who it was, opens, and goes once another tab has answered it', async () => {
  const shared = {
    id: 'n1',
    name: 'Plan',
    document_id: 1,
    de: 'Beto',
    url: '/workspace?shared_doc=1',
  };
  expect(await after('doc-shared', shared)).toMatch(/Plan.*From Beto/);
  const opened = vi.fn();
  window.addEventListener('qv:abrir-en-workspace', opened);
  const open = () =>
    [...document.querySelectorAll('button')].find((each) => each.textContent === 'Open');
  const other = new BroadcastChannel('qv-notices-answered');
  other.postMessage('n1');
  await vi.waitFor(() => expect(open()).toBeUndefined());
  other.close();
  await act(async () => page.member?.hear('doc-shared', { ...shared, id: 'n2' }));
  await act(async () => open()?.click());
  expect(opened).toHaveBeenCalledOnce();
  expect(open()).toBeUndefined();

  fakeBackend({ 'manage-shares': () => ({ body: {} }) });
  await act(async () => page.member?.hear('doc-shared', { ...shared, id: 'n3' }));
  const sur = [...document.querySelectorAll('button')].find((each) => each.textContent === 'Sur');
  await act(async () => sur?.click());
  await until(() => expect(document.body.textContent).toContain('Saved in “Sur”'));
  await act(async () => open()?.click());
  expect(opened.mock.lastCall?.[0].detail).toMatchObject({ ws: 's', detail: { id: 1 } });
});
