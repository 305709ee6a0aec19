// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend } from '../../backend/testing/fakeBackend';
import { onWindowEvent } from '../../backend/windowEvents';
import { fire, render } from '../../ui/testing';
import { useSincronizarCalendarios } from './useSincronizarCalendarios';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

function Calendars({ workspace = 'a', icalToken = false }) {
  useSincronizarCalendarios({ selectedWorkspaceId: workspace, token: 't', icalToken });
  return null;
}
const wait = (minutes: number) => act(() => vi.advanceTimersByTimeAsync(minutes * 60_000));
const comeBack = () => fire(document, new Event('visibilitychange'));

test('calendars are fetched now and then, and whenever the person comes back', async () => {
  const { names: all } = fakeBackend({ '*': () => ({ body: { accounts: [] } }) });
  const names = () => all().filter((name) => name === 'calendar-sync');
  const { show } = render(<Calendars />);
  await wait(60);
  comeBack();
  expect(names()).toEqual([]);

  show(<Calendars icalToken />);
  await wait(0);
  expect(names()).toHaveLength(1);
  await wait(15);
  comeBack();
  expect(names()).toEqual(['calendar-sync', 'calendar-sync', 'calendar-sync']);
  show(<Calendars />);
  await wait(60);
  expect(names()).toHaveLength(3);
});

test('only what was fetched for the open workspace is announced', async () => {
  const answers: (() => void)[] = [];
  fakeBackend({
    'calendar-sync': async ({ body }) => {
      if (body.workspace_id === 'c') return { status: 500 };
      await new Promise<void>((resolve) => answers.push(resolve));
      return {};
    },
  });
  let announced = 0;
  const stop = onWindowEvent('qv:calendars-changed', () => {
    announced += 1;
  });
  const { show } = render(<Calendars icalToken />);
  await wait(0);
  show(<Calendars workspace="b" icalToken />);
  await wait(0);
  answers[0]?.();
  await wait(0);
  expect(announced).toBe(0);
  answers[1]?.();
  await wait(0);
  expect(announced).toBe(1);
  show(<Calendars workspace="c" icalToken />);
  await wait(0);
  expect(announced).toBe(1);
  stop();
});
