import { expect, test } from 'vitest';
import { ChangesOfBoard } from './changes';
import type { AppState, BinaryFiles, ExcalidrawElement } from './types';

const state = { viewBackgroundColor: '#fff' } as AppState;
const files = { p: { id: 'p' } } as unknown as BinaryFiles;
const picture = (version: number, isDeleted = false, id = 'a') =>
  ({ id, type: 'image', fileId: 'p', version, versionNonce: 1, isDeleted }) as ExcalidrawElement;

test('a picture is sent with its element, and again where that brings it back', () => {
  const changes = new ChangesOfBoard();
  changes.take({ elements: [picture(1)], files });
  const sent = (...elements: ExcalidrawElement[]) =>
    Object.keys(changes.read(elements, state, files)?.files ?? {});
  expect(sent(picture(2))).toEqual([]);
  expect(sent(picture(2), picture(1, false, 'copy'))).toEqual([]);
  expect(sent(picture(3, true), picture(2, true, 'copy'))).toEqual([]);
  expect(sent(picture(4), picture(2, true, 'copy'))).toEqual(['p']);
  changes.take({ elements: [picture(5, true)] });
  expect(sent(picture(5, true), picture(1, false, 'pasted'))).toEqual(['p']);
});

test('nobody hears of a picture before it is there, and the server gets one again that it may have let go', () => {
  const changes = new ChangesOfBoard();
  changes.take({ elements: [picture(3, true, 'old')], files });
  const empty = { ...picture(1), fileId: null } as ExcalidrawElement;
  expect(changes.read([empty], state, {})).toBeNull();
  expect(changes.read([picture(2)], state, files)).toMatchObject({
    elements: [{ id: 'a' }],
    files,
  });
});
