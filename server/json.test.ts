import { expect, test } from 'vitest';
import { parseJson } from './json';

test('millions of empty lists are refused before they are read, and long texts are not', () => {
  const start = performance.now();
  expect(() => parseJson(`[${'[],'.repeat(10_000_000)}[]]`)).toThrow('Too many');
  expect(parseJson(`["${'a, b. '.repeat(5_000_000)}"]`)).toHaveLength(1);
  expect(performance.now() - start).toBeLessThan(2000);
});
