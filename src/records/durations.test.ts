import { expect, test } from 'vitest';
import { duracionBreve, duracionEnPalabras, formatoMinSeg } from './durations';

test.each([
  [125.4, '2:05'],
  [59.5, '1:00'],
  [3725, '62:05'],
  [-3, '0:00'],
  [undefined, '0:00'],
])('%s s read as %s', (seconds, text) => expect(formatoMinSeg(seconds)).toBe(text));

test.each([
  [0, '0 min', '0′'],
  [45, '45 min', '45′'],
  [180, '3 h', '3h'],
  [135, '2 h 15 min', '2h 15′'],
])('%s min read as "%s", or "%s"', (minutes, words, brief) => {
  expect([duracionEnPalabras(minutes), duracionBreve(minutes)]).toEqual([words, brief]);
});
