import { expect, it } from 'vitest';
import type { Box } from '../../../ui/floating';
import { foldsList, placeCard, type StepShape, widthOfCard } from './placeCard';

const PAGE = { width: 1440, height: 900 };
const LOOKED_AT: StepShape = { isWide: false, isActedIn: false };
const ACTED_IN: StepShape = { isWide: false, isActedIn: true };

const box = (left: number, top: number, width: number, height: number): Box => ({
  left,
  top,
  width,
  height,
  right: left + width,
  bottom: top + height,
});
const place = (spot: Box, { shape = LOOKED_AT, page = PAGE, height = 220 } = {}) =>
  placeCard(spot, { width: widthOfCard(shape, page), height }, page, shape);

const SECTION = box(66, 34, 1370, 862);

it.each([
  ['beside a tab of the rail, though there is room below', box(4, 100, 60, 60), 78, 100],
  ['below', box(200, 100, 500, 200), 200, 314],
  ['above what reaches down', box(200, 400, 500, 480), 200, 166],
  ['at the left of a panel at the right', box(1100, 30, 330, 860), 720, 30],
  ['at the right of a panel at the left', box(20, 30, 330, 860), 364, 30],
  ['over what fills the page', SECTION, 568, 42],
])('stands %s', (_, spot, left, top) => {
  expect(place(spot)).toMatchObject({ left, top });
});

it('lies low, and clear of the list, over what the person acts in', () => {
  const { left, top } = place(SECTION, { shape: ACTED_IN });
  expect({ left, top }).toEqual({ left: 568, top: 668 });
  const small = { width: 1200, height: 750 };
  const { left: moved } = place(box(66, 34, 1130, 712), { shape: ACTED_IN, page: small });
  expect(moved + 366).toBeLessThan(1200 - 300);
});

it('leaves the list at the left free where the person is to choose in it', () => {
  const shape = { isWide: true, isActedIn: true };
  const page = { width: 1024, height: 768 };
  const { left } = place(box(66, 34, 958, 730), { shape, page, height: 420 });
  expect(left).toBeGreaterThan(330);
});

it.each([320, 360, 1440])('stays within a page that is %i wide', (width) => {
  const page = { width, height: 640 };
  const { left } = place(box(0, 100, width, 300), { page });
  expect(left + widthOfCard(LOOKED_AT, page)).toBeLessThan(width);
});

it.each([
  ['a wide card on a narrow page', SECTION, { isWide: true, isActedIn: false }, 900, 700, true],
  ['a wide card with room', SECTION, { isWide: true, isActedIn: false }, 1440, 900, false],
  ['a panel that it would cover', box(640, 30, 260, 650), ACTED_IN, 900, 680, true],
  ['a panel that is high enough', box(1100, 30, 330, 860), ACTED_IN, 1440, 900, false],
] as const)('folds the list for %s', (_, spot, shape, width, height, folds) => {
  expect(foldsList(spot, { width, height }, shape)).toBe(folds);
});
