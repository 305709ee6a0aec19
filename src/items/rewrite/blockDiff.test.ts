// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { diffBlocks, diffWords, htmlTopLevelBlocks } from './blockDiff';

/** Each letter a paragraph. */
const rows = (before: string, after: string) => {
  const blocks = (text: string) =>
    htmlTopLevelBlocks([...text].map((letter) => `<p>${letter}</p>`).join(''));
  return diffBlocks(blocks(before), blocks(after))
    .map((row) =>
      row.kind === 'modify'
        ? `${row.oldText}>${row.newText}`
        : `${{ equal: '=', remove: '-', add: '+' }[row.kind]}${row.html.slice(3, 4)}`,
    )
    .join(' ');
};

test.each([
  ['ABC', 'AXY', '=A B>X C>Y'],
  ['ABCD', 'AX', '=A B>X -C -D'],
  ['AB', 'AXYB', '=A +X +Y =B'],
  ['', 'AB', '+A +B'],
])('%s becomes %s', (before, after, changes) => expect(rows(before, after)).toBe(changes));

test('as much stays as can', () => {
  expect(rows('ABCABBA', 'CBABAC').match(/=/g)).toHaveLength(4);
});

test('only words count: not what is computed, nor how they look', () => {
  const before = '<p>Son {{a}} y</p><p>\ufffc</p><hr>';
  const after = '<p><b>Son</b>  {{a\n+ 1}} y</p><hr>';
  const blocks = diffBlocks(htmlTopLevelBlocks(before), htmlTopLevelBlocks(after));
  expect(blocks.map(({ kind }) => kind)).toEqual(['equal', 'equal']);
});

test('the items of a list are words apart', () => {
  const [list] = htmlTopLevelBlocks(
    '<ul><li>Uno</li><li><b>D</b>os<ul><li>Tres</li></ul></li></ul>',
  );
  expect(list?.text).toBe('Uno Dos Tres');
});

test('words that changed are told from those that stayed', () => {
  const marked = (text: string, other: string) =>
    diffWords(text, other)
      .map((piece) => (piece.isChanged ? `[${piece.text}]` : piece.text))
      .join('');
  expect(marked('El camión rojo, viejo.', 'El  camión azul.')).toBe('El camión [rojo, viejo].');
  expect(marked('El  camión azul.', 'El camión rojo, viejo.')).toBe('El  camión [azul].');
});
