import { expect, test } from 'vitest';
import { movedTo } from './useEventMove';

const PX = 60 / 64;
const ten = { day: '2027-03-01', start: 600, length: 60, grip: 0 };
const short = { ...ten, length: 30 };
const late = { ...ten, start: 1380, length: 45 };

test.each([
  ['40 pixels down', 'mover', ten, 600 + 40 * PX, [645, 60]],
  ['30 pixels down', 'mover', ten, 600 + 30 * PX, [630, 60]],
  ['not beyond midnight', 'mover', late, 1500, [1395, 45]],
  ['its end not before its beginning', 'abajo', short, 500, [600, 15]],
  ['its beginning not after its end', 'arriba', short, 700, [615, 15]],
  ['its end up to midnight', 'abajo', late, 1500, [1380, 60]],
] as const)('an event moves %s', (_, modo, taken, minute, expected) => {
  const { startMin, durMin } = movedTo(modo, taken, { day: taken.day, minute });
  expect([startMin, durMin]).toEqual(expected);
});
