// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { enter, press, render } from '../ui/testing';
import { InlineRenameInput } from './InlineRenameInput';

test.each([
  { typed: 'Otro', key: null, ended: ['Otro'] },
  { typed: 'Otro', key: 'Enter', ended: ['Otro'] },
  { typed: 'Otro', key: 'Escape', ended: [''] },
  { typed: null, key: null, ended: [] },
])('a row that goes with $typed typed, after $key, ends as $ended', ({ typed, key, ended }) => {
  const onEnd = vi.fn();
  const { container, unmount } = render(<InlineRenameInput name="Plan" onEnd={onEnd} />);
  const field = container.querySelector('input') as HTMLInputElement;
  if (typed) enter(field, typed);
  if (key) press(field, key);
  unmount();
  expect(onEnd.mock.calls.flat()).toEqual(ended);
});
