// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { AuthContext } from '../../backend/session/AuthContext';
import type { AuthContextValue } from '../../backend/session/types';
import { type Answer, fakeBackend } from '../../backend/testing/fakeBackend';
import { entreComillas, traducir } from '../../i18n';
import { click, render, until } from '../../ui/testing';
import { InvitacionesPendientes } from './InvitacionesPendientes';

const workspaces = { userWorkspaces: [{ id: 'w', name: 'Casa' }], selectedWorkspaceId: 'w' };
vi.mock('../../backend/workspace', () => ({ useWorkspace: () => workspaces }));
afterEach(() => vi.unstubAllGlobals());

function show(boards: number, answer: Answer) {
  const pending = Array.from({ length: boards }, (_, index) => ({
    recurso: 'board',
    recurso_id: `b${index}`,
    nombre: `Obra ${index}`,
    de: 'Ana',
    via_teams: [],
    directo: true,
    permission: 'view',
    origen_workspace: 'Estudio',
  }));
  const backend = fakeBackend({
    'get-shares': () => ({ body: { data: { para_vos: pending, de_vos: [], mis_espacios: [] } } }),
    'manage-shares': ({ body }) => {
      if (!answer.status) pending.splice(0, 1);
      return { body, ...answer };
    },
  });
  const session = { getToken: () => 't' } as unknown as AuthContextValue;
  const { container } = render(
    <AuthContext value={session}>
      <QueryClientProvider client={new QueryClient()}>
        <InvitacionesPendientes />
      </QueryClientProvider>
    </AuthContext>,
  );
  const press = (label: string) => {
    const buttons = [...container.querySelectorAll('button')];
    const button = buttons.find(({ textContent }) => textContent === traducir(label));
    if (button) click(button);
  };
  const names = () => [...container.querySelectorAll('h4')].map(({ textContent }) => textContent);
  return { ...backend, container, press, names };
}

test('with one workspace a press accepts into it, and the next invitation comes up', async () => {
  const { calls, press, names } = show(4, {});
  await until(() => expect(names()).toHaveLength(3));
  press('Aceptar');
  await until(() => {
    expect(names()).toEqual([1, 2, 3].map((n) => `${entreComillas(`Obra ${n}`)} · Ana`));
  });
  expect(calls.find(({ name }) => name === 'manage-shares')?.body).toMatchObject({
    action: 'place',
    recurso: 'board',
    recurso_id: 'b0',
    workspace_id: 'w',
  });
});

test('what comes through a team can’t be declined, and says how to stop it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const refusal = { error: 'Te llega por un team.', code: 'por_team' };
  const { container, press, names } = show(1, { status: 409, body: refusal });
  await until(() => expect(names()).toHaveLength(1));
  press('Rechazar');
  await until(() => {
    expect(container.querySelector('[role=alert]')?.textContent).toContain('team');
  });
  expect(names()).toHaveLength(1);
});
