// @vitest-environment jsdom
import { expect, test } from 'vitest';
import * as Y from 'yjs';
import { insertAfter } from '../input/insertBlocks';
import { chipLine } from '../input/references';
import { changeByHand, changeToStored, newText, saysTheSame } from './sharedBlocks';

test('what arrives after its editor has gone stands where it was dropped', () => {
  const doc = newText();
  const file = { fileId: '7', url: 'https://a.test/a.pdf', name: 'a.pdf', mime: 'application/pdf' };
  const lines = ['uno', 'dos'].map((text) => ({ id: text, type: 'paragraph', content: text }));
  Y.applyUpdate(doc, changeToStored(doc, JSON.stringify(lines)));
  const { bytes, content } = changeByHand(doc, (text) =>
    insertAfter(text, 'uno', [chipLine(file)]),
  );
  Y.applyUpdate(doc, bytes);
  expect(content).toMatch(/"uno".+"a.pdf".+"dos"/);
  expect(saysTheSame(doc, content)).toBe(true);
});
