import { expect, test } from 'vitest';
import { isEmptyContent } from './isEmptyContent';

const text = (words: string) => ({ type: 'text', text: words, styles: {} });
const inside = { type: 'paragraph', content: [text('x')] };

test.each([
  [null, true],
  [' ', true],
  ['<p>&nbsp;</p><h2></h2>', true],
  ['<p><img src="a.png"></p>', false],
  ['[1] Nota', false],
  [[{ type: 'paragraph' }, { type: 'heading', content: [text(' ')] }], true],
  [[{ type: 'mermaid', props: { code: 'a-->b' } }], false],
  [[{ type: 'table', content: { rows: [] } }], false],
  [[{ type: 'paragraph', content: [], children: [inside] }], false],
  [[{ type: 'paragraph', content: [{ type: 'docref', props: { title: 'Plan' } }] }], false],
  [[{ type: 'paragraph', content: [{ type: 'link', content: [text('web')] }] }], false],
])('%j is empty: %s', (content, expected) => {
  const stored = Array.isArray(content) ? JSON.stringify(content) : content;
  expect(isEmptyContent(stored)).toBe(expected);
});
