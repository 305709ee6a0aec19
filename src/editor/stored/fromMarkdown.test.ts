// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { type Bloque, textoInline } from '../../records/richContent';
import { blocksFromMarkdown } from './fromMarkdown';

/** The blocks in short: kind, what they say or show, and what lies inside. */
const brief = (blocks: readonly Bloque[]): unknown[] =>
  blocks.map(({ type, props, content, children = [] }) => [
    type,
    Array.isArray(content) ? textoInline(content) : (props?.url ?? props?.code ?? ''),
    ...(children.length > 0 ? [brief(children)] : []),
  ]);

test.each<[string, string, unknown[]]>([
  [
    'a picture within a line gets its own, in its list too',
    'Ver ![Plano](https://x/a.png "Planta") acá\n\n1. Uno ![](https://x/b.png)\n2. Dos',
    [
      ['paragraph', 'Ver'],
      ['image', 'https://x/a.png'],
      ['paragraph', 'acá'],
      ['numberedListItem', 'Uno', [['image', 'https://x/b.png']]],
      ['numberedListItem', 'Dos'],
    ],
  ],
  [
    'so does one in HTML, whose other tags are read; words in angle brackets stay',
    'Uno <img width="9" src="https://x/c.png"> <b>dos</b>, List<String> y <tu nombre>, <https://x.y>',
    [
      ['paragraph', 'Uno'],
      ['image', 'https://x/c.png'],
      ['paragraph', 'dos, List<String> y <tu nombre>, https://x.y'],
    ],
  ],
  [
    'formulas stand apart',
    'La fórmula $$E=mc^2$$ es\nconocida, $$ $$ y $$ no',
    [
      ['paragraph', 'La fórmula'],
      ['math', 'E=mc^2'],
      ['paragraph', 'es conocida,'],
      ['paragraph', 'y $$ no'],
    ],
  ],
  [
    'code is no formula, table or picture',
    '```\n$$ a | b $$\n---\n![a](b)\n```\n`$$x$$`',
    [
      ['codeBlock', '$$ a | b $$\n---\n![a](b)'],
      ['paragraph', '$$x$$'],
    ],
  ],
  [
    'what is marked in other ways, or not meant as a mark',
    'Título\n======\n\n- uno\n\n  más\n\n\\*así\\*',
    [
      ['heading', 'Título'],
      ['bulletListItem', 'uno', [['paragraph', 'más']]],
      ['paragraph', '*así*'],
    ],
  ],
  [
    'lines that were broken at a width are one, also in a list',
    'Un texto\nlargo\n\n- uno\n  sigue\n- dos<br>tres\\\ncuatro',
    [
      ['paragraph', 'Un texto largo'],
      ['bulletListItem', 'uno sigue'],
      ['bulletListItem', 'dos\ntres\ncuatro'],
    ],
  ],
  [
    'code in a list stays there, with every sign in it',
    '1. uno\n\n   ```js\n   <words> $$\n   ```\n2. dos\n\n# *<T>* &amp; `&amp;`',
    [
      ['numberedListItem', 'uno', [['codeBlock', '<words> $$']]],
      ['numberedListItem', 'dos'],
      ['heading', '<T> & &amp;'],
    ],
  ],
  [
    'boxes are ticked or not',
    '- [x] uno\n- [ ] dos',
    [
      ['checkListItem', 'uno'],
      ['checkListItem', 'dos'],
    ],
  ],
])('%s', (_, markdown, expected) => {
  expect(brief(blocksFromMarkdown(markdown))).toEqual(expected);
});

test('links to documents become references, also without words', () => {
  const [line] = blocksFromMarkdown('[Agenda](#qvdoc-42), [](#qvdoc-7), [la web](https://x)');
  expect(line?.content).toMatchObject([
    { type: 'docref', props: { docId: '42', title: 'Agenda' } },
    { text: ', ' },
    { type: 'docref', props: { docId: '7', title: 'Document' } },
    { text: ', ' },
    { type: 'link', href: 'https://x' },
  ]);
});

test('links keep their address, however they are written', () => {
  const [line] = blocksFromMarkdown(
    '[`código`](https://a) [ref] <a href="https://c">**d**</a>\n\n[ref]: https://b',
  );
  const words = (text: string, styles = {}) => [{ type: 'text', text, styles }];
  expect(line?.content).toEqual([
    { type: 'link', href: 'https://a', content: words('código') },
    ...words(' '),
    { type: 'link', href: 'https://b', content: words('ref') },
    ...words(' '),
    { type: 'link', href: 'https://c', content: words('d', { bold: true }) },
  ]);
});

test('what was written hastily keeps its lines, and a list ends where it seems to', () => {
  const hasty = 'Compras\n- pan\nLlamar a Ana\na las $x$';
  const blocks = blocksFromMarkdown(hasty, { keepsLines: true, hasInlineMath: true });
  expect(brief(blocks)).toEqual([
    ['paragraph', 'Compras'],
    ['bulletListItem', 'pan'],
    ['paragraph', 'Llamar a Ana\na las x'],
  ]);
  expect(blocks[2]?.content).toContainEqual({ type: 'inlinemath', props: { code: 'x' } });
});

test('a table has as many cells in each row as its head', () => {
  const [table] = blocksFromMarkdown('a | b\n---\n1\n');
  const { rows } = (table?.content ?? {}) as { rows?: { cells: unknown[] }[] };
  expect(rows?.map(({ cells }) => cells.length)).toEqual([2, 2]);
});
