// @vitest-environment jsdom
import { useQuery } from '@tanstack/react-query';
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { ServerFunctionError } from '../backend/caller';
import { render } from '../ui/testing';
import { UserQueryCache } from './UserQueryCache';

vi.mock('../backend/session', () => ({ useAuth: () => ({ user: { id: 'ana' } }) }));
afterEach(() => vi.useRealTimers());

const refusal = (status: number) => new ServerFunctionError('', status, {});

const Reader = ({ read }: { read: () => Promise<string> }) =>
  useQuery({ queryKey: ['x'], queryFn: read }).data ?? 'failed';

it.each([
  ['no answer', new TypeError('Failed to fetch'), 'read'],
  ['a server that fails', refusal(500), 'read'],
  ['a refusal', refusal(403), 'failed'],
])('after %s, what is shown is %s', async (_case, error, shown) => {
  vi.useFakeTimers();
  let isBad = true;
  const read = async () => {
    if (isBad) throw error;
    return 'read';
  };
  const { container } = render(
    <UserQueryCache>
      <Reader read={read} />
    </UserQueryCache>,
  );
  await act(() => vi.advanceTimersByTimeAsync(5_000));
  isBad = false;
  await act(() => vi.advanceTimersByTimeAsync(15_000));
  expect(container.textContent).toBe(shown);
});
