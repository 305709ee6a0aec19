// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { readWorkspaceData } from './readWorkspaceData';

test('every part is read with one refresh when the token has just run out', async () => {
  const [expired, renewed] = [tokenFor(-10), tokenFor(3600)];
  storeTokens(expired, 'r1');
  const { names } = fakeBackend({
    'auth-refresh': () => ({ body: { jwt: renewed, refresh_token: 'r2' } }),
    '*': ({ token }) => (token === renewed ? { body: { data: [] } } : { status: 401 }),
  });
  const { data, files } = await readWorkspaceData('w', expired);
  expect({ ...data, ...(await files) }).toMatchObject({ files: [], incompleto: false });
  expect(names().filter((name) => name === 'auth-refresh')).toHaveLength(1);
});
