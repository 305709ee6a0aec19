// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { askForSummary, takeAskedSummary } from './handOver';

it('several recaps get the summary that was asked for them, each once', () => {
  askForSummary(1, { style: 'ventas' });
  askForSummary(2);
  askForSummary(3, { length: 'corto' });
  expect([1, 2, 3, 4, 1, 3].map(takeAskedSummary)).toEqual([
    { style: 'ventas', length: null },
    { style: null, length: null },
    { style: null, length: 'corto' },
    ...[null, null, null],
  ]);
});
