import { afterEach, expect, test, vi } from 'vitest';
import { newUuid } from './uuid';

afterEach(() => vi.unstubAllGlobals());

test.each([
  ['with the generator of the browser', crypto],
  ['on a page without encryption', { getRandomValues: crypto.getRandomValues.bind(crypto) }],
])('ids are random UUIDs %s', (_where, given) => {
  vi.stubGlobal('crypto', given);
  const ids = Array.from({ length: 50 }, newUuid);
  expect(new Set(ids)).toHaveLength(50);
  for (const id of ids) {
    expect(id).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
  }
});
