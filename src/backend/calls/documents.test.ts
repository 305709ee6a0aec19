// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { getAllDocuments } from './documents';

test.each([3, 500, 804])('a workspace with %i documents is read whole', async (count) => {
  storeTokens(tokenFor(3600));
  const stored = Array.from({ length: count }, (_, id) => ({ id, name: '' }));
  const { calls } = fakeBackend({
    'get-documents-with-associations': ({ body: { limit, offset } }) => {
      // One was changed while the first page was on its way, and so comes first now.
      const rows = Number(offset) > 0 ? [stored.at(-1), ...stored.slice(0, -1)] : stored;
      const data = rows.slice(Number(offset), Number(offset) + Number(limit));
      return { body: { success: true, data } };
    },
  });
  const ids = (await getAllDocuments('w')).map(({ id }) => id);
  expect(new Set(ids).size).toBe(ids.length);
  expect(ids.length).toBeGreaterThanOrEqual(count - 1);
  expect(calls).toHaveLength(count < 500 ? 1 : 2);
});
