// @vitest-environment jsdom
import { act, useState } from 'react';
import { beforeEach, expect, test } from 'vitest';
import { CampoHora } from './CampoHora';
import { enter, fire, press, render } from './testing';
import { LIGHT_PALETTE } from './theme';

let changes: string[];
beforeEach(() => {
  changes = [];
});

/** `deaf`: an owner that never takes the change. */
function Owner({ from, deaf = false }: { from: string; deaf?: boolean }) {
  const [value, setValue] = useState(from);
  const onChange = (time: string) => {
    changes.push(time);
    if (!deaf) setValue(time);
  };
  return <CampoHora value={value} onChange={onChange} theme={LIGHT_PALETTE} />;
}

function show(from: string, deaf?: boolean) {
  const { container } = render(<Owner from={from} deaf={deaf} />);
  const [hours, minutes] = container.querySelectorAll('input');
  if (!hours || !minutes) throw new Error('the field has no boxes');
  act(() => hours.focus());
  return { hours, minutes, time: () => `${hours.value}:${minutes.value}` };
}

/** Types into the box that has the focus, over what is selected there. */
function type(keys: string) {
  for (const key of keys) {
    const box = document.activeElement as HTMLInputElement;
    if (!press(box, key)) continue;
    const { selectionStart, selectionEnd, value } = box;
    const next = value.slice(0, selectionStart ?? 0) + key + value.slice(selectionEnd ?? 0);
    if (next.length > box.maxLength) continue;
    enter(box, next);
  }
}

test.each([
  ['1430', ['01:00', '14:00', '14:03', '14:30']],
  ['8', ['08:00']],
  ['25', ['02:00', '05:00']],
  ['3:45', ['03:00', '03:04', '03:45']],
  ['3:30pm', ['03:00', '03:03', '03:30', '15:30']],
  ['x', []],
])('typing %s from 09:00', (keys, expected) => {
  const { minutes } = show('09:00');
  type(keys);
  expect(changes).toEqual(expected);
  expect(document.activeElement === minutes).toBe(!['x'].includes(keys));
});

test.each([
  ['hours', '23:10', 'ArrowUp', {}, '00:10'],
  ['minutes', '09:07', 'ArrowUp', {}, '09:10'],
  ['minutes', '09:07', 'ArrowDown', {}, '09:05'],
  ['minutes', '09:55', 'ArrowUp', {}, '09:00'],
  ['minutes', '09:00', 'ArrowDown', {}, '09:55'],
  ['minutes', '09:07', 'ArrowUp', { shiftKey: true }, '09:08'],
  ['minutes', '09:45', 'Backspace', {}, '09:00'],
] as const)('%s of %s, %s', (box, from, key, modifiers, expected) => {
  const field = show(from);
  act(() => field[box].focus());
  press(field[box], key, modifiers);
  expect(changes).toEqual([expected]);
});

test('a paste fills both boxes at once', () => {
  const { minutes } = show('nothing');
  const event = new Event('paste', { bubbles: true, cancelable: true });
  Object.assign(event, { clipboardData: { getData: () => '18.45' } });
  expect(fire(minutes, event)).toBe(false);
  expect(changes).toEqual(['18:45']);
});

test('what was typed stays while the focus does, even when the owner ignores it', () => {
  const field = show('09:00', true);
  type('14');
  expect(field.time()).toBe('14:00');
  act(() => (document.activeElement as HTMLElement).blur());
  expect(field.time()).toBe('09:00');
});
