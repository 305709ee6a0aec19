// @vitest-environment jsdom
import { expect, test } from 'vitest';
import * as Y from 'yjs';
import { storedChanges } from './storedChanges';
import { UnsavedChanges } from './UnsavedChanges';

test('what an open text has still to hand over is left to it, and found by others once it is closed', async () => {
  const doc = new Y.Doc();
  doc.getText().insert(0, 'hola');
  const whole = () => Y.encodeStateAsUpdate(doc);
  const changes = new UnsavedChanges('1/document-5', () => {});
  changes.add(whole());
  changes.storeNow(whole);
  expect(await storedChanges('1/document-5')).toEqual([]);
  changes.leave();
  expect(await storedChanges('1/document-5')).toMatchObject([{ bytes: whole() }]);
});
