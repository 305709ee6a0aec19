/*
 * Builds stored blocks that carry colours, widths, folding, columns and joined cells, tells them
 * as Markdown, changes that Markdown as a string and hands it to `rewritten` together with the
 * blocks as they were. Most tests go through `rewrite`, which does this round trip and parses the
 * result. What comes out is compared with the same blocks after the same correction, or with a
 * short form that leaves out ids and props. One test also merges the result with what somebody
 * else typed from the same starting point.
 */
import { expect, test } from 'vitest';
import { mergeContents } from '../../../src/records/mergeContents';
import { cellOf, type Table } from '../../../src/records/mergeTables';
import { type Bloque, textoInline } from '../../../src/records/richContent';
import { contentAsMarkdown } from '../asMarkdown';
import { rewritten } from './rewritten';

const FILE = 'https://qv.example/storage/v1/object/public/editor-assets/w/acta.pdf';
const isOwn = (url: string) => url.startsWith('https://qv.example/storage/');

const text = (words: string, styles = {}) => ({ type: 'text', text: words, styles });
/**
 * The id is made of type and content, so two blocks with the same words share one, and a word of
 * the text stands in its id, too. `more` comes last and can replace any of these fields.
 */
const block = (type: string, content: unknown, more = {}): Bloque =>
  ({
    id: `${type} ${JSON.stringify(content)}`,
    type,
    props: {},
    content,
    children: [],
    ...more,
  }) as Bloque;
const line = (words: string, more = {}) => block('paragraph', [text(words)], more);
const cell = (words: string, props = {}) => ({
  type: 'tableCell',
  props: { colspan: 1, rowspan: 1, backgroundColor: 'default', ...props },
  content: words ? [text(words)] : [],
});
/**
 * Columns have no content, so without an id of their own both would be called "column undefined".
 * The widths differ, 1 and 2, so that columns that were swapped would show.
 */
const inColumns = (...columns: Bloque[][]) =>
  block('columnList', undefined, {
    children: columns.map((children, place) =>
      block('column', undefined, { id: `column ${place}`, props: { width: 1 + place }, children }),
    ),
  });

/**
 * Three columns wide, though no row stores three cells except the second: "gasto" covers two
 * columns, and "pintura" reaches down into the last row, which therefore stores only "gris" and
 * "febrero".
 */
const TABLE = block('table', {
  type: 'tableContent',
  columnWidths: [120, null, 300],
  headerRows: 1,
  rows: [
    { cells: [cell('gasto', { colspan: 2, backgroundColor: 'red' }), cell('mes')] },
    { cells: [cell('pintura', { rowspan: 2 }), cell('blanca'), cell('enero')] },
    { cells: [cell('gris', { textAlignment: 'right' }), cell('febrero', { textColor: 'blue' })] },
  ],
});

/**
 * The order matters: the column test takes the columns from here by their place, `slice(5, 6)`. A
 * word that is corrected below has to come first at its own spot, as `replace` changes only the
 * first match.
 */
const TEXT: Bloque[] = [
  block('heading', [text('obra')], {
    props: { level: 2, isToggleable: true },
    children: [line('plegado')],
  }),
  line(''),
  block('paragraph', [
    text('según '),
    { type: 'docref', props: { docId: '12', title: 'Presupuesto' } },
    text(' y '),
    {
      type: 'fileref',
      props: { fileId: '7', url: FILE, name: 'acta.pdf', mime: 'application/pdf' },
    },
    text(' hay '),
    text('urgencia', { textColor: 'red', bold: true }),
    text(' ahora '),
    text('mismo', { backgroundColor: 'yellow' }),
  ]),
  block('image', undefined, {
    props: { url: FILE.replace('pdf', 'png'), name: 'plano', previewWidth: 300 },
  }),
  block('toggleListItem', [text('detalle')], {
    children: [line('adentro'), block('checkListItem', [text('medir')])],
  }),
  inColumns(
    [line('izquierda'), block('bulletListItem', [text('punto')])],
    [line('derecha', { props: { textColor: 'red' } })],
  ),
  TABLE,
  block('mermaid', undefined, { props: { code: 'graph TD; inicio', width: 400 } }),
  line('final', { props: { textAlignment: 'center' } }),
];

const told = (blocks: readonly Bloque[]) =>
  contentAsMarkdown(JSON.stringify(blocks), { isReadBack: true });
/**
 * `change` gets the Markdown of the very blocks that are passed as the stored content, so whatever
 * differs afterwards comes from `change` or from `rewritten`.
 */
const rewrite = (blocks: readonly Bloque[], change: (markdown: string) => string): Bloque[] =>
  JSON.parse(rewritten(JSON.stringify(blocks), change(told(blocks)), isOwn));
const stored = (blocks: readonly Bloque[]) => JSON.parse(JSON.stringify(blocks));

test('a text that comes back as it was told stays as it was', () => {
  expect(rewrite(TEXT, (markdown) => markdown)).toEqual(stored(TEXT));
});

test.each([
  ...[
    'obra',
    'plegado',
    'según',
    'urgencia',
    'ahora',
    'mismo',
    'plano',
    'detalle',
    'adentro',
    'medir',
    'izquierda',
  ],
  ...['punto', 'derecha', 'gasto', 'mes', 'pintura', 'gris', 'febrero', 'inicio', 'final'],
])('whoever corrects "%s" changes that word alone', (word) => {
  // Doubles the last letter, "obra" to "obraa", which is near enough to the old word to be taken
  // for a correction of it.
  const corrected = `${word.slice(0, -1)}${word.slice(-1).repeat(2)}`;
  // Drops the ids, despite its name. They hold the words as well and stand before the content, so
  // in the expected text `replace` would change the id and leave the words as they were.
  const ids = (blocks: unknown) =>
    JSON.parse(JSON.stringify(blocks, (key, value) => (key === 'id' ? undefined : value)));
  const now = rewrite(TEXT, (markdown) => markdown.replace(word, corrected));
  expect(ids(now)).toEqual(JSON.parse(JSON.stringify(ids(TEXT)).replace(word, corrected)));
});

/** What lies in what, with its words. */
const brief = (blocks: readonly Bloque[]): unknown[] =>
  blocks.map(({ type = '', content, children = [] }) => [
    type,
    ...(Array.isArray(content) ? [textoInline(content)] : []),
    ...(children.length > 0 ? [brief(children)] : []),
  ]);

// The first case puts "otro" at the end of a column, where the next line already lies in the other
// one: as an item like the one above it, it stays with "punto". In the second case nothing is left
// for the second column, so the list of columns dissolves and its remaining line stands by itself.
test.each<[string, (markdown: string) => string, unknown[]]>([
  [
    'a new line stands in the column where its neighbours do',
    (text) => text.replace('izquierda', 'izquierda\n\nnueva').replace('- punto', '- punto\n- otro'),
    [
      [
        'columnList',
        [
          [
            'column',
            [
              ['paragraph', 'izquierda'],
              ['paragraph', 'nueva'],
              ['bulletListItem', 'punto'],
              ['bulletListItem', 'otro'],
            ],
          ],
          ['column', [['paragraph', 'derecha']]],
        ],
      ],
    ],
  ],
  [
    'one column alone is none, and a line that was moved leaves its own',
    (text) => `${text.replace('derecha', '').replace('izquierda\n\n', '')}\n\nizquierda`,
    [
      ['bulletListItem', 'punto'],
      ['paragraph', 'izquierda'],
    ],
  ],
])('%s', (_, change, expected) => {
  expect(brief(rewrite(TEXT.slice(5, 6), change))).toEqual(expected);
});

// The three cases take the three ways through a table: joined cells kept, joined cells parted
// because a row that they cover is gone, and a different number of columns. A plain string stands
// for a cell that covers one row and one column.
test.each<[string, (markdown: string) => string, (string | [string, object])[][], unknown[]]>([
  [
    'a new row leaves cells joined',
    (text) => `${text}\n| cal | | marzo |`,
    [
      [['gasto', { colspan: 2 }], 'mes'],
      [['pintura', { rowspan: 2 }], 'blanca', 'enero'],
      ['gris', 'febrero'],
      ['cal', '', 'marzo'],
    ],
    [120, null, 300],
  ],
  [
    'a row that goes parts what reached into it',
    (text) => text.replace(/\n.*gris.*/, ''),
    [
      ['gasto', '', 'mes'],
      ['pintura', 'blanca', 'enero'],
    ],
    [120, null, 300],
  ],
  [
    'a new column leaves the others as wide as they were',
    (text) => text.replace(/(\w) \|$/gm, '$1 | nota |').replace(/-- \|$/m, '-- | --- |'),
    [
      ['gasto', '', 'mes', 'nota'],
      ['pintura', 'blanca', 'enero', 'nota'],
      ['', 'gris', 'febrero', 'nota'],
    ],
    [120, null, 300, null],
  ],
])('in a table %s', (_, change, rows, columnWidths) => {
  const [table] = rewrite([TABLE], change);
  const content = table?.content as Table;
  // A cell that stores no spans counts as one by one, on both sides of the comparison.
  const spans = { colspan: 1, rowspan: 1 };
  const expected = rows.map((cells) => ({
    cells: cells.map((each) => {
      const [words, more] = typeof each === 'string' ? [each, {}] : each;
      // Only the words, the spans and the props that a case names are compared, so colours and
      // alignment needn't be listed.
      return expect.objectContaining({ words, ...spans, ...more });
    }),
  }));
  const told = content.rows.map(({ cells }) => ({
    cells: cells.map((cell) => ({
      ...spans,
      ...cellOf(cell).props,
      words: textoInline(cellOf(cell).content),
    })),
  }));
  expect(told).toEqual(expected);
  expect(content.columnWidths).toEqual(columnWidths);
  // The colour of "gasto" has to survive in all three cases, also where its cell was parted.
  expect(JSON.stringify(content)).toContain('"backgroundColor":"red"');
});

// Both changes fall in the same row, "enero" in one cell and "blanca" in another, so the merge
// must tell cells apart and not just rows.
test('what a colleague writes in a table meanwhile stays beside the correction', () => {
  const before = JSON.stringify([TABLE]);
  const typed = before.replaceAll('enero', 'enero y marzo');
  const corrected = rewritten(before, told([TABLE]).replace('blanca', 'celeste'), isOwn);
  const both = typed.replaceAll('blanca', 'celeste');
  expect(told(JSON.parse(mergeContents(typed, before, corrected)))).toBe(told(JSON.parse(both)));
});

test('a coloured word that is made bold stays coloured', () => {
  const red = { textColor: 'red' };
  const blocks = [block('paragraph', [text('muy'), text(' urgente hoy', red)])];
  const [line] = rewrite(blocks, (markdown) => markdown.replace('urgente', '**urgente**'));
  // The space before "urgente" was red and now goes with "muy" without colour, while the one
  // before "hoy" stays red.
  expect(line?.content).toEqual([
    text('muy '),
    text('urgente', { ...red, bold: true }),
    text(' hoy', red),
  ]);
});

test('what an assistant leads to is led to', () => {
  // With nothing stored before, each block is new. The names come from the words of the links: "la
  // foto", not "acta.pdf".
  const [written] = rewrite([], () => `Ver [el plan](#qvrecap-3) y [la foto](${FILE})`);
  expect(written?.content).toMatchObject([
    { text: 'Ver ' },
    { type: 'recapref', props: { recapId: '3', title: 'el plan' } },
    { text: ' y ' },
    { type: 'fileref', props: { url: FILE, name: 'la foto' } },
  ]);
});
