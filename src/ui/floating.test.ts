import { expect, test } from 'vitest';
import { type Box, placeFloating } from './floating';

const page = { width: 1000, height: 800 };

function trigger(left: number, top: number, width = 100, height = 28): Box {
  return { left, top, width, height, right: left + width, bottom: top + height };
}

test.each([
  // [what, trigger, align, expected]
  ['below its trigger', trigger(100, 100), 'left', { left: 100, top: 132 }],
  ['above when there is more room', trigger(100, 600), 'left', { left: 100, bottom: 204 }],
  ['below on a tie', trigger(100, 386), 'left', { left: 100, top: 418 }],
  ['8 px from the right edge', trigger(950, 100, 40), 'left', { left: 760, top: 132 }],
  ['8 px from the left edge', trigger(20, 100), 'right', { left: 8, top: 132 }],
  ['right edges together', trigger(500, 100), 'right', { left: 368, top: 132 }],
] as const)('%s', (_what, box, align, expected) => {
  const { style } = placeFloating(box, { width: 232, room: 400, align }, page);
  expect(style).toMatchObject(expected);
  expect('top' in style).toBe('top' in expected);
});

test('never taller than what is left on its side', () => {
  const { style } = placeFloating(trigger(100, 100), { width: 200, room: 100 }, page);
  expect((style.top ?? 0) + style.maxHeight).toBe(page.height - 8);
});
