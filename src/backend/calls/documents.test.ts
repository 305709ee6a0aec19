// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { isOwnEcho } from '../echo';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { type DataChangedDetail, onWindowEvent } from '../windowEvents';
import { deleteCanvas } from './canvases';
import { documentYjsGet, getSharedDocument, updateDocumentRequest } from './documents';

let announced: DataChangedDetail[] = [];
onWindowEvent('qv:data-changed', (detail) => announced.push(detail));
const echoOf = (id: number) => isOwnEcho({ tabla: 'documents', op: 'UPDATE', filas: [id] });

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  storeTokens(tokenFor(3600));
  announced = [];
});

test('a save of the text alone is an own write; a new name is news for every list', async () => {
  fakeBackend({ 'update-document': () => ({ body: { data: { id: 1 } } }) });
  await updateDocumentRequest('w', 1, { content: 'hola' });
  expect([announced, echoOf(1)]).toEqual([[], true]);
  await updateDocumentRequest('w', 2, { name: 'Plan' });
  expect([announced, echoOf(2)]).toEqual([[{ kinds: ['document'], workspaceId: 'w' }], false]);
});

test('a failed rename announces nothing, a canvas that goes is announced until it is gone', async () => {
  let announcedBefore = 0;
  fakeBackend({
    'update-document': () => ({ status: 403, body: { error: 'no' } }),
    'delete-canvas': () => {
      announcedBefore = announced.length;
      return { body: { success: true } };
    },
  });
  await expect(updateDocumentRequest('w', 3, { name: 'x' })).rejects.toThrow('no');
  expect(announced).toEqual([]);
  await deleteCanvas('w', 5);
  expect([announcedBefore, announced.length]).toEqual([1, 2]);
});

test('a co-editing reply without a state is an empty one', async () => {
  fakeBackend({ 'document-yjs': () => ({ body: { success: true } }) });
  expect(await documentYjsGet(4)).toEqual({ state: null, stale: false, content: null });
});

test('what isn’t published is no error; anything else that fails is', async () => {
  let status = 404;
  fakeBackend({ 'get-shared-document': () => ({ status, body: {} }) });
  expect(await getSharedDocument('x')).toEqual({ notFound: true });
  status = 500;
  await expect(getSharedDocument('x')).rejects.toThrow('Error 500');
});
