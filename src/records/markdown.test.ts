/*
 * Checks the way from Markdown to blocks and back. Small texts go through `bloquesDeMarkdown`, and
 * the blocks are compared in detail or cut down with `brief`, which leaves out props. One longer
 * text is also written again with `blocksAsMarkdown` and has to come out character for character.
 * Another test sets a bound on the time that long, repetitive texts may take. The predicate for
 * own addresses is passed in only one place; elsewhere the default applies, under which no picture
 * shows.
 */
import { expect, test } from 'vitest';
import { blocksAsMarkdown } from './blocksAsMarkdown';
import { bloquesDeMarkdown } from './markdown';
import { type Bloque, textoInline } from './richContent';
import { processorMs } from './testing/processorMs';

/** The blocks in short: kind, words, and what lies inside. */
const brief = (blocks: Bloque[]): unknown[] =>
  blocks.map(({ type, content, children = [] }) => [
    type,
    ...(Array.isArray(content) ? [textoInline(content)] : []),
    ...(children.length > 0 ? [brief(children)] : []),
  ]);

test('formulas stand apart', () => {
  // The paragraph `Vale` ends without an empty line, because `$$` starts something else. The last
  // `$$` finds no partner, so its line falls through to a paragraph and keeps its signs.
  expect(bloquesDeMarkdown('Vale\n$$\nx^2\n$$\n\n$$y$$\n$$ solo')).toMatchObject([
    { type: 'paragraph' },
    { type: 'math', props: { code: 'x^2' } },
    { type: 'math', props: { code: 'y' } },
    { type: 'paragraph', content: [{ text: '$$ solo' }] },
  ]);
});

// Each row holds a text and what `brief` makes of its blocks: kind, words if the block has
// content, then a nested list if it has children. As props are missing there, these rows prove
// neither ticks nor heading levels nor the language of a code block.
test.each<[string, unknown[]]>([
  ['# Decisiones #', [['heading', 'Decisiones']]],
  [
    'Una línea\ny otra\n\nAparte',
    [
      ['paragraph', 'Una línea\ny otra'],
      ['paragraph', 'Aparte'],
    ],
  ],
  [
    '- uno\n  - dentro\n    1. más\n- dos',
    [
      ['bulletListItem', 'uno', [['bulletListItem', 'dentro', [['numberedListItem', 'más']]]]],
      ['bulletListItem', 'dos'],
    ],
  ],
  [
    '- uno\n\n- dos',
    [
      ['bulletListItem', 'uno'],
      ['bulletListItem', 'dos'],
    ],
  ],
  [
    '- [ ] llamar\n- [x] hecho',
    [
      ['checkListItem', 'llamar'],
      ['checkListItem', 'hecho'],
    ],
  ],
  [
    'Dijo:\n- eso',
    [
      ['paragraph', 'Dijo:'],
      ['bulletListItem', 'eso'],
    ],
  ],
  [
    '> una\n> cita\nfin',
    [
      ['quote', 'una\ncita'],
      ['paragraph', 'fin'],
    ],
  ],
  [
    '```sh\n# no es título\n```\nfin',
    [
      ['codeBlock', '# no es título'],
      ['paragraph', 'fin'],
    ],
  ],
  ['```\nsin fin', [['codeBlock', 'sin fin']]],
  ['---', [['divider']]],
  ['**bold** no es una lista', [['paragraph', 'bold no es una lista']]],
])('%j', (markdown, expected) => {
  expect(brief(bloquesDeMarkdown(markdown))).toEqual(expected);
});

test('marks of a line may lie in one another; code is read as it stands', () => {
  // Three stars end the bold part: its closing pair may not be followed by another star, so the
  // first of the three stays inside and closes the italic `c`. The underscores of `snake_case_x`
  // have letters before them and therefore open nothing.
  const [block] = bloquesDeMarkdown('a **b *c*** `**d**` snake_case_x [e **f**](https://g.h/)');
  expect(block?.content).toEqual([
    { type: 'text', text: 'a ', styles: {} },
    { type: 'text', text: 'b ', styles: { bold: true } },
    { type: 'text', text: 'c', styles: { bold: true, italic: true } },
    { type: 'text', text: ' ', styles: {} },
    { type: 'text', text: '**d**', styles: { code: true } },
    { type: 'text', text: ' snake_case_x ', styles: {} },
    {
      type: 'link',
      href: 'https://g.h/',
      content: [
        { type: 'text', text: 'e ', styles: {} },
        { type: 'text', text: 'f', styles: { bold: true } },
      ],
    },
  ]);
});

test('a table has its first row for a head, and as many cells in each; an escaped pipe is a letter', () => {
  const [table] = bloquesDeMarkdown(
    '| a | b |\n|---|:-:|\n| c \\| d | e |\n| solo |\n| 1 | 2 | 3 |',
  );
  // The rule `:-:` centres the second column, and one column that isn't left-aligned is enough to
  // turn all cells into objects with `content`. The head decides on two columns: `solo` gets an
  // empty neighbour, and the `3` is dropped.
  const content = table?.content as { rows: { cells: { content: unknown }[] }[] } | undefined;
  expect(content?.rows.map(({ cells }) => cells.map((cell) => textoInline(cell.content)))).toEqual([
    ['a', 'b'],
    ['c | d', 'e'],
    ['solo', ''],
    ['1', '2'],
  ]);
});

test('a text full of marks that nothing closes keeps nobody waiting', () => {
  const worked = processorMs(() => {
    for (const mark of ['__x ', '**x ', '[x', '`x\n']) bloquesDeMarkdown(mark.repeat(20_000));
    // The spaces lie inside the heading, not at its end, so a pattern that looks for trailing
    // blanks could start over at each of them.
    bloquesDeMarkdown(`# Uno${' '.repeat(200_000)}dos`);
    // Items of equal indent replace one another in the reader's list of open items, which
    // therefore holds one entry here instead of growing to 100,000.
    bloquesDeMarkdown('- a\n'.repeat(100_000));
  });
  expect(worked).toBeLessThan(5000);
});

test('what is written as Markdown comes back as it was', () => {
  const picture = '![plano [2]](/storage/v1/object/public/editor-assets/w/plano%20%28b%29.png)';
  // Each part has to be in the very form that `blocksAsMarkdown` writes, or the comparison fails
  // although the meaning is the same. In the last one, `&amp;amp;` stands for the words `&amp;`.
  const written = [
    '# Obra & más',
    picture,
    'Vale $x^2$ y cuesta $100 o $200, en **negrita *y así***, `a | b` y ~~nada~~\\\notra línea',
    '[Informe (final)](https://a.example/x_%28y%29?a=1&b=2)',
    '- uno\\\n  sigue\n\n  Segundo párrafo\n\n  ```sh\n  ls\n    -l\n  ```',
    '- [x] hecho',
    '1. primero\n2. segundo\n   - dentro',
    '> una cita\\\n> larga',
    '| a | b |\n| --- | --: |\n| 1<br>2 | c \\| d |',
    '```mermaid\ngraph TD\n```',
    '$$\nx^2\n$$',
    '---',
    'El \\*asterisco\\* y &amp;amp;',
  ].join('\n\n');
  const blocks = bloquesDeMarkdown(written, (url) => url.startsWith('/storage/'));
  expect(blocks[1]).toMatchObject({ type: 'image', props: { name: 'plano [2]' } });
  expect(blocksAsMarkdown(blocks)).toBe(written);
  // A model's text would tell somebody else's server that it was read.
  expect(bloquesDeMarkdown(picture)[0]).toMatchObject({
    type: 'paragraph',
    content: [{ type: 'link' }],
  });
});

test.each([
  ['<https://a.example/x>', 'https://a.example/x', 'https://a.example/x'],
  ['[guía](https://a.example/x "Una guía")', 'https://a.example/x', 'guía'],
  ['[a [b] c](https://a.example/x_(y))', 'https://a.example/x_(y)', 'a [b] c'],
])('%s is a link', (markdown, href, words) => {
  // The default lets an empty result fail at the comparison below rather than while it is taken
  // apart.
  const [{ content } = {}] = bloquesDeMarkdown(markdown);
  expect(content).toEqual([
    { type: 'link', href, content: [{ type: 'text', text: words, styles: {} }] },
  ]);
});
