// @vitest-environment jsdom
import { act, useLayoutEffect } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getUserProfile, updateUserProfile } from '../../backend/calls/workspaces';
import { AuthContext } from '../../backend/session/AuthContext';
import type { AuthContextValue } from '../../backend/session/types';
import { sendWindowEvent } from '../../backend/windowEvents';
import { render } from '../../ui/testing';
import { leerPreferenciasDelPlanificador } from './preferences';
import { usePlannerPrefs } from './usePlannerPrefs';

vi.mock('../../backend/calls/workspaces', () => ({
  getUserProfile: vi.fn(async () => ({})),
  updateUserProfile: vi.fn(async () => ({})),
}));

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  vi.mocked(updateUserProfile).mockClear();
});
afterEach(() => {
  vi.useRealTimers();
});

interface Result {
  now: ReturnType<typeof usePlannerPrefs>;
}

function Reader({ result }: { result: Result }) {
  const now = usePlannerPrefs();
  useLayoutEffect(() => {
    result.now = now;
  });
  return null;
}

async function reader() {
  const result = {} as Result;
  const session = { getToken: () => 'token' } as AuthContextValue;
  const { unmount } = render(
    <AuthContext value={session}>
      <Reader result={result} />
    </AuthContext>,
  );
  await act(() => vi.advanceTimersByTimeAsync(0));
  return { result, unmount };
}

const sent = () => vi.mocked(updateUserProfile).mock.calls.map(([fields]) => fields.planner_prefs);

test('several changes are saved once, and every open reader follows', async () => {
  localStorage.setItem('qv_planner_prefs', '{"cuota":{"critico":2}}');
  const [one, other] = [await reader(), await reader()];
  expect(one.result.now).toMatchObject({ configurada: false, cargando: false });
  act(() => one.result.now.setPlanner({ dipMin: 30 }));
  act(() => one.result.now.setPlanner((before) => ({ ...before, peak: 'tarde' })));
  expect(one.result.now.planner).toMatchObject({ dipMin: 30, peak: 'tarde' });
  expect(sent()).toEqual([]);

  await act(() => vi.advanceTimersByTimeAsync(700));
  expect(sent()).toMatchObject([{ configurada: true, dipMin: 30, peak: 'tarde' }]);
  expect(sent()[0]).not.toHaveProperty('cuota');
  expect(other.result.now).toMatchObject({ configurada: true, planner: { peak: 'tarde' } });
  expect(leerPreferenciasDelPlanificador()).toMatchObject({ cuota: { critico: 2 }, dipMin: 30 });
});

test('closing right after a change still saves it', async () => {
  const { result, unmount } = await reader();
  act(() => result.now.setPlanner({ workEnd: '17:00' }));
  unmount();
  await vi.advanceTimersByTimeAsync(0);
  expect(sent()).toMatchObject([{ workEnd: '17:00' }]);
  await act(() => vi.advanceTimersByTimeAsync(2000));
  expect(sent()).toHaveLength(1);
});

test('the hours that are shown can be agreed with, once it is known that there are no others', async () => {
  const { result, unmount } = await reader();
  act(() => result.now.confirmar());
  unmount();
  await vi.advanceTimersByTimeAsync(0);
  expect(sent()).toMatchObject([{ configurada: true, peak: 'manana' }]);

  vi.mocked(getUserProfile).mockRejectedValueOnce(new Error('offline'));
  localStorage.clear();
  const offline = await reader();
  act(() => offline.result.now.confirmar());
  offline.unmount();
  await vi.advanceTimersByTimeAsync(0);
  expect(sent()).toHaveLength(1);
});

test('what the server holds wins over the copy of this device', async () => {
  localStorage.setItem('qv_planner_prefs', 'not JSON');
  const planner_prefs = { peak: 'mediodia', configurada: true };
  vi.mocked(getUserProfile).mockResolvedValueOnce({ planner_prefs });
  const { result } = await reader();
  expect(result.now).toMatchObject({
    configurada: true,
    planner: { peak: 'mediodia', workEnd: '18:00' },
  });
  act(() => sendWindowEvent('qv:planner-prefs', { peak: 'tarde' }));
  expect(result.now.planner.peak).toBe('tarde');
});

test('a change before the profile has been read takes nothing old along', async () => {
  let answer = (_: object) => {};
  vi.mocked(getUserProfile).mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const { result } = await reader();
  act(() => result.now.setPlanner({ dipMin: 30 }));
  await act(() => vi.advanceTimersByTimeAsync(700));
  expect(sent()).toEqual([]);
  await act(async () =>
    answer({ planner_prefs: { peak: 'tarde', dipMin: 60, configurada: true } }),
  );
  expect(sent()).toEqual([{ configurada: true, dipMin: 30 }]);
});
