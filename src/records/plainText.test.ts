import { expect, test } from 'vitest';
import { plainTextOfContent } from './plainText';

const text = (words: string) => ({ type: 'text', text: words });
const blocks = [
  { type: 'heading', content: [text('Uno '), { type: 'link', content: [text('dos')] }] },
  { type: 'bulletListItem', content: [text(' tres ')], children: [{ content: [text('cuatro')] }] },
  { type: 'table', content: { rows: [{ cells: [[text('a')], { content: [text('b')] }] }] } },
];

test.each([
  [JSON.stringify(blocks), 'Uno dos tres cuatro a b'],
  ['<p>Uno<br>dos</p><ul><li>tres</li></ul>', 'Uno dos tres'],
  ['<p>Uno</p><p>\u200b</p><p>dos</p>', 'Uno dos'],
  ['[que no es\nJSON', '[que no es JSON'],
  ['<table><tr><td>a</td><td>b</td></tr></table>', 'a b'],
  ['[null, 3, {"content": {"rows": [{"cells": 5}]}, "children": {}}]', ''],
  [null, ''],
])('%s', (content, plain) => expect(plainTextOfContent(content)).toBe(plain));
