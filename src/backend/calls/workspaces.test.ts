// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { fetchWorkspace, uploadAvatar } from './workspaces';

beforeEach(() => storeTokens(tokenFor(3600)));

test('a new picture of oneself answers its address, and what refuses it in the server’s words', async () => {
  const avatar_url = 'https://example.com/a.png';
  const answers = [
    { body: { success: true, data: { avatar_url } } },
    { status: 415, body: { success: false, error: 'Tiene que ser una foto.' } },
  ];
  // Each upload takes the next reply off the list, so the first call gets the address and the
  // second the 415.
  fakeBackend({ 'upload-avatar': () => answers.shift() ?? {} });
  const picture = new Blob(['png']);
  expect(await uploadAvatar(picture)).toBe(avatar_url);
  await expect(uploadAvatar(picture)).rejects.toThrow('Tiene que ser una foto.');
});

test('a workspace that can’t be fetched tells its status alone', async () => {
  fakeBackend({ 'get-workspace': () => ({ status: 403, body: { error: 'No es tuyo.' } }) });
  // Anchored at both ends, the pattern fails if any of the body's "No es tuyo." gets into the
  // message: `fetchWorkspace` throws on the status before it reads the body.
  await expect(fetchWorkspace('w')).rejects.toThrow(/^HTTP 403$/);
});
