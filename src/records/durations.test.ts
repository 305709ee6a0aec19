import { expect, test } from 'vitest';
import { formatoMinSeg } from './durations';

test.each([
  [125.4, '2:05'],
  [59.5, '1:00'],
  [3725, '62:05'],
  [-3, '0:00'],
  [undefined, '0:00'],
])('%s s read as %s', (seconds, text) => expect(formatoMinSeg(seconds)).toBe(text));
