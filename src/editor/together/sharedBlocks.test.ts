// @vitest-environment jsdom
import { expect, test } from 'vitest';
import * as Y from 'yjs';
import { insertAfter } from '../input/insertBlocks';
import { chipLine } from '../input/references';
import { blocksOf, changeByHand, changeToStored, newText, saysTheSame } from './sharedBlocks';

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

const table = (rows: unknown) => ({ type: 'table', content: { type: 'tableContent', rows } });

test.each<object>([
  { type: 'paragraph', content: 5 },
  { type: 'paragraph', content: [{ type: 'text', text: 5 }, [], { type: 'link', content: 5 }] },
  { type: 'paragraph', children: 5, props: { textAlignment: {} } },
  { type: 'image', content: 'x', props: 5 },
  { type: 5 },
  { type: 'docref', props: { docId: '1', title: 'Plan' } },
  table(5),
  table([{ cells: 5 }, 5]),
  table([{ cells: [5, { type: 'link' }, { type: 'tableCell', content: 5 }] }]),
])('a text is opened and written in whatever somebody put into it: %j', (broken) => {
  const doc = newText();
  const stored = JSON.stringify([{ type: 'paragraph', content: 'Hola' }, broken]);
  Y.applyUpdate(doc, changeToStored(doc, stored));
  expect(blocksOf(doc).toString()).toContain('Hola');
});
