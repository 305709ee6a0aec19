import { expect, test } from 'vitest';
import { aplanarBloques, parsearBloques, textoDeBloques } from './richContent';

test.each([
  [' \n', []],
  [' [{"type":"divider"}]', [{ type: 'divider' }]],
  ['<p>[1]</p>', null],
  ['{"type":"paragraph"}', null],
  ['[1] Introducción', null],
  ['[1]', null],
])('%j holds the blocks %j', (body, blocks) => expect(parsearBloques(body)).toEqual(blocks));

const text = (words: string) => ({ type: 'text', text: words, styles: {} });

test('each block has a line, also those without words', () => {
  const blocks = [
    {
      type: 'bulletListItem',
      content: [
        text('Ver '),
        { type: 'link', href: '/x', content: [text('esto')] },
        ' con ',
        { type: 'docref', props: { docId: '4', title: 'Plan' } },
        { type: 'inlinemath', props: { code: 'x^2' } },
        { type: 'sourceref', props: { channel: 'telegram' } },
        null,
      ],
      children: [{ type: 'paragraph', content: [] }, { type: 'image' }],
    },
    { type: 'mermaid', props: { code: 'a' } },
    { type: 'table', content: { rows: [] } },
    { type: 'divider' },
    {},
  ];
  expect(textoDeBloques(JSON.stringify(blocks))).toBe(
    'Ver esto con Planx^2\n\n⟨imagen⟩\n⟨diagrama⟩\n⟨tabla⟩\n⟨divider⟩\n',
  );
  expect(textoDeBloques('<p>Uno</p><p>dos</p>')).toBe('Uno\ndos');
});

test('a block comes with the list that it can be taken out of', () => {
  const inner = { type: 'image' };
  const outer = { type: 'paragraph', children: [inner] };
  const blocks = [outer, { type: 'divider' }];
  const flat = aplanarBloques(blocks);
  expect(flat.map(({ block }) => block)).toEqual([outer, inner, blocks[1]]);
  expect(flat[0]?.container).toBe(blocks);
  expect(flat[1]?.container).toBe(outer.children);
});
