// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { click, render } from '../ui/testing';
import { Countdowns, CountdownsContext, DEMORA_DE_HECHA } from './countdowns';
import { TaskDoneButton } from './TaskDoneButton';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const wait = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));
const button = () => document.querySelector('button') as HTMLButtonElement;

test('only a full ring closes the task, with the handler of the latest drawing', async () => {
  const [first, latest] = [vi.fn(), vi.fn()];
  const told: boolean[] = [];
  const onPendiente = (pending: boolean) => told.push(pending);
  const { show } = render(<TaskDoneButton onConfirm={first} onPendiente={onPendiente} />);

  click(button());
  await wait(DEMORA_DE_HECHA - 100);
  click(button());
  await wait(DEMORA_DE_HECHA);
  expect(first).not.toHaveBeenCalled();

  click(button());
  show(<TaskDoneButton onConfirm={latest} onPendiente={onPendiente} />);
  await wait(DEMORA_DE_HECHA);
  expect(first).not.toHaveBeenCalled();
  expect(latest).toHaveBeenCalledOnce();
  expect(told).toEqual([true, false, true, false]);
});

test('a ring whose screen has gone closes nothing', async () => {
  const onConfirm = vi.fn();
  const { unmount } = render(<TaskDoneButton onConfirm={onConfirm} />);
  click(button());
  unmount();
  await wait(DEMORA_DE_HECHA);
  expect(onConfirm).not.toHaveBeenCalled();
});

test('on a screen that counts, a tick outlives its row, and stops with the screen', async () => {
  const onConfirm = vi.fn();
  const screen = new Countdowns();
  const row = (isShown: boolean) => (
    <CountdownsContext value={screen}>
      {isShown && <TaskDoneButton taskId={7} onConfirm={onConfirm} />}
    </CountdownsContext>
  );
  const { show } = render(row(true));
  click(button());
  show(row(false));
  await wait(DEMORA_DE_HECHA);
  expect(onConfirm).toHaveBeenCalledOnce();

  show(row(true));
  click(button());
  show(row(false));
  show(row(true));
  // The same task, in whatever place it stands now.
  click(button());
  await wait(DEMORA_DE_HECHA);
  click(button());
  screen.stopAll();
  await wait(DEMORA_DE_HECHA);
  expect(onConfirm).toHaveBeenCalledOnce();
});

test('a closed task is only opened again where that was allowed, and then at once', () => {
  const onConfirm = vi.fn();
  const { show } = render(<TaskDoneButton isConfirmed onConfirm={onConfirm} />);
  expect(button()).toBeNull();
  show(<TaskDoneButton isConfirmed allowUndo onConfirm={onConfirm} />);
  click(button());
  expect(onConfirm).toHaveBeenCalledOnce();
});
