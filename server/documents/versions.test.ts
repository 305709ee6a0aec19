import { expect, test } from 'vitest';
import { isWorthKeeping } from './versions';

const at = (time: string) => `2027-01-01T${time}Z`;
const long = 'una frase que llevó su tiempo';

test.each([
  ['the first text', long, 'ana', 'ana', `${long}.`, null, true],
  ['an empty text', ' ', 'ana', 'ana', long, null, false],
  ['typing, soon after the last one kept', long, 'ana', 'ana', `${long}.`, at('09:55:00'), false],
  ['typing, ten minutes after it', long, 'ana', 'ana', `${long}.`, at('09:50:00'), true],
  ['what another person replaces', long, 'ana', 'bruno', `${long}!`, at('09:59:59'), true],
  ['a text wiped out', long, 'ana', 'ana', 'x', at('09:59:59'), true],
])('%s', (_, content, saved_by, by, next, newestKept, kept) => {
  const replaced = { content, saved_by, saved_at: at('10:00:00') };
  expect(isWorthKeeping(replaced, { content: next, by, isShared: false }, newestKept)).toBe(kept);
});

test.each([
  ['09:59:30', false],
  ['09:59:00', true],
])('people who edit together replace nothing unseen; last kept at %s', (newestKept, kept) => {
  const replaced = { content: long, saved_by: 'ana', saved_at: at('10:00:00') };
  const next = { content: `${long}!`, by: 'bruno', isShared: true };
  expect(isWorthKeeping(replaced, next, at(newestKept))).toBe(kept);
});
