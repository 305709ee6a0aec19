// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { expect, it } from 'vitest';
import type { AuthContextValue } from '../../backend/session';
import { AuthContext } from '../../backend/session/AuthContext';
import { fakeBackend, tokenFor } from '../../backend/testing/fakeBackend';
import { storeTokens } from '../../backend/tokens';
import type { WorkspaceContextValue } from '../../backend/workspace/index';
import { WorkspaceContext } from '../../backend/workspace/WorkspaceContext';
import { render, until } from '../../ui/testing';
import { useGhostTasks } from './useGhostTasks';

const LINE = {
  id: 5,
  text: 'Llamar',
  date: '2027-01-01',
  due_date: null,
  done: false,
  names: {},
  related_entities: {},
};

let store!: ReturnType<typeof useGhostTasks>;
function Provisional() {
  store = useGhostTasks('w');
  return <>{store.provisorias.map(({ title, ghostDone }) => `${title} ${ghostDone}`).join()}</>;
}

it('leaves a provisional task ticked though an older reading answers after that', async () => {
  storeTokens(tokenFor(3600));
  let line = LINE;
  let answerLate: (() => void) | null = null;
  let isSlow = false;
  fakeBackend({
    'get-provisional-tasks': async () => {
      const lines = [line];
      if (isSlow) await new Promise<void>((resolve) => (answerLate = resolve));
      return { body: { success: true, data: { lines } } };
    },
    'resolve-note-segment': () => {
      line = { ...LINE, done: true };
      return { body: { success: true } };
    },
    '*': () => ({ body: { success: true, data: { changed: 0 } } }),
  });
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const { container } = render(
    <QueryClientProvider client={client}>
      <AuthContext value={{ getToken: () => 'token' } as AuthContextValue}>
        <WorkspaceContext
          value={{ userWorkspaces: [{ id: 'w', role: 'owner' }] } as WorkspaceContextValue}
        >
          <Provisional />
        </WorkspaceContext>
      </AuthContext>
    </QueryClientProvider>,
  );
  await until(() => expect(container.textContent).toBe('Llamar false'));
  isSlow = true;
  act(() => void client.refetchQueries());
  await until(() => expect(answerLate).not.toBeNull());
  const [task] = store.provisorias;
  if (!task) throw new Error('No task');
  const ticked = { accion: 'done' as const, queda: { ...task, ghostDone: true }, error: '' };
  expect(await act(() => store.cambiarProvisoria(task, ticked))).toBe(true);
  await act(async () => answerLate?.());
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(container.textContent).toBe('Llamar true');
});
