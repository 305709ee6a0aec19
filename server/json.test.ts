import { expect, test } from 'vitest';
import { processorMs } from '../src/records/testing/processorMs';
import { parseJson } from './json';

test('millions of empty lists are refused before they are read, and long texts are not', () => {
  const worked = processorMs(() => {
    expect(() => parseJson(`[${'[],'.repeat(10_000_000)}[]]`)).toThrow('Too many');
    expect(parseJson(`["${'a, b. '.repeat(5_000_000)}"]`)).toHaveLength(1);
  });
  expect(worked).toBeLessThan(2000);
});
