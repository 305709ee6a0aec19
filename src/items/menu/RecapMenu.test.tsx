// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { AuthContext } from '../../backend/session/AuthContext';
import type { AuthContextValue } from '../../backend/session/types';
import { type Answer, fakeBackend } from '../../backend/testing/fakeBackend';
import { onWindowEvent } from '../../backend/windowEvents';
import type { WorkspaceContextValue } from '../../backend/workspace';
import { WorkspaceContext } from '../../backend/workspace/WorkspaceContext';
import { click, render, until } from '../../ui/testing';
import { ThemeProvider } from '../../ui/theme';
import { type FilaDeRecap, RecapMenu, type RecapMenuProps } from '.';

afterEach(() => vi.unstubAllGlobals());

const recap: FilaDeRecap = {
  id: 4,
  name: 'Semanal',
  workspace_id: 'a',
  parent_document_id: 7,
  created_at: '2026-03-11T15:00:00Z',
};
const refused: Answer = { status: 500, body: { error: 'Algo falló.' } };

function open(
  props: Partial<RecapMenuProps> = {},
  fields: Partial<FilaDeRecap> = {},
  role = 'editor',
) {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const session = { token: 't', getToken: () => 't' } as unknown as AuthContextValue;
  const userWorkspaces = [
    { id: 'a', name: 'Casa', role },
    { id: 'b', name: 'Estudio', role },
  ];
  const workspace = {
    selectedWorkspaceId: 'a',
    userWorkspaces,
  } as unknown as WorkspaceContextValue;
  const menu = { ancla: { x: 0, y: 0 }, recap: { ...recap, ...fields } };
  render(
    <ThemeProvider>
      <AuthContext value={session}>
        <WorkspaceContext value={workspace}>
          <QueryClientProvider client={new QueryClient()}>
            <RecapMenu menu={menu} onCerrar={() => {}} {...props} />
          </QueryClientProvider>
        </WorkspaceContext>
      </AuthContext>
    </ThemeProvider>,
  );
}
const entries = () =>
  [...document.querySelectorAll('[role^=menuitem]')].map(({ textContent }) => textContent);
const choose = (text: string) =>
  click(
    [...document.querySelectorAll('[role^=menuitem]')].find(
      ({ textContent }) => textContent === text,
    ) as Element,
  );

test.each<[string, Partial<RecapMenuProps>, Partial<FilaDeRecap>, string]>([
  ['one of one’s own', {}, {}, 'Open, See in the calendar, Move to…, Share'],
  ['without a time', {}, { created_at: '' }, 'Open, Move to…, Share'],
  ['received to read', {}, { shared: true }, 'Open, See in the calendar'],
  [
    'received to edit',
    { on: { verEnCalendario: undefined, eliminar: () => {} } },
    { shared: true, shared_permission: 'edit' },
    'Open, Share, Delete…',
  ],
  [
    'that only moves',
    { soloMover: true },
    {},
    'Project or organization…, Document or folder…, Another workspace',
  ],
  [
    'that only moves out of a list',
    { soloMover: true, lista: { quitar: () => {} } },
    {},
    'Estudio',
  ],
])('the menu of a recap %s', (_, props, fields, labels) => {
  open(props, fields);
  expect(entries().join(', ')).toBe(labels);
});

test('who may only read a workspace moves and shares nothing of it', () => {
  open({}, {}, 'viewer');
  expect(entries().join(', ')).toBe('Open, See in the calendar');
});

test('it shows the calendar the moment at which the recap stands there', () => {
  const went = vi.fn();
  onWindowEvent('qv:goto-calendar', went);
  open({}, { date: '2020-01-01T00:00:00Z' });
  choose('See in the calendar');
  expect(went).toHaveBeenCalledExactlyOnceWith({ ts: Date.parse('2026-03-11T15:00:00Z') });
});

test('a recap that another workspace refuses comes back into its list', async () => {
  fakeBackend({ 'move-to-workspace': () => refused });
  const lista = { quitar: vi.fn(), volver: vi.fn() };
  open({ lista });
  choose('Move to…');
  choose('Estudio');
  expect(lista.quitar).toHaveBeenCalledExactlyOnceWith(4);
  await until(() => expect(lista.volver).toHaveBeenCalledExactlyOnceWith(recap));
});
