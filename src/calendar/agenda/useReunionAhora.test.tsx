// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import type { AuthContextValue } from '../../backend/session';
import { AuthContext } from '../../backend/session/AuthContext';
import { render } from '../../ui/testing';
import { useReunionAhora } from './useReunionAhora';

const events = vi.hoisted(() => vi.fn());
vi.mock('../../backend/calls/calendar', () => ({ listCalendarEvents: events }));

afterEach(() => {
  vi.useRealTimers();
});

const Dot = ({ workspaceId }: { workspaceId: string | null }) => (
  <>{String(useReunionAhora(workspaceId))}</>
);

it('tells of a meeting from shortly before until it ends, and only of the open workspace', async () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 9, 9, 44, 45) });
  events.mockImplementation(async (workspaceId: string) =>
    workspaceId === 'a'
      ? [{ id: '1', start_date: '2026-03-09', start_time: '10:00', end_time: '10:01' }]
      : [],
  );
  const client = new QueryClient();
  const screen = (workspaceId: string | null) => (
    <QueryClientProvider client={client}>
      <AuthContext value={{ getToken: () => 'token' } as AuthContextValue}>
        <Dot workspaceId={workspaceId} />
      </AuthContext>
    </QueryClientProvider>
  );
  const { container, show } = render(screen('a'));
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  await pass(10);
  expect(container.textContent).toBe('false');
  await pass(30_000);
  expect(container.textContent).toBe('true');
  show(screen('b'));
  await pass(10);
  expect(container.textContent).toBe('false');
  show(screen('a'));
  await pass(17 * 60_000);
  expect(container.textContent).toBe('false');
  expect(events).toHaveBeenCalledWith('a', '2026-03-09', '2026-03-09', true, 'token');
});
