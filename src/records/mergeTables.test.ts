import { expect, test } from 'vitest';
import { mergeContents } from './mergeContents';
import { type Bloque, textoInline } from './richContent';

interface Cell {
  content: unknown;
}

/** "a|b / |c" as a stored text: a table of two rows, as an editor keeps it, or as the server wrote it. */
function tableOf(text: string, { isFromServer = false, colspan = 1 } = {}): string {
  const cellOf = (words: string) => {
    const content = words ? [{ type: 'text', text: words, styles: {} }] : [];
    const cell = { type: 'tableCell', props: { colspan, rowspan: 1 }, content };
    return isFromServer ? content : cell;
  };
  const rows = text.split(' / ').map((row) => ({ cells: row.split('|').map(cellOf) }));
  const content = { type: 'tableContent', rows };
  return JSON.stringify([{ ...(!isFromServer && { id: 't' }), type: 'table', content }]);
}

const tablesIn = (text: string): string[] =>
  JSON.parse(text).map(({ content }: Bloque) =>
    (content as { rows: { cells: Cell[] }[] }).rows
      .map(({ cells }) => cells.map((cell) => textoInline(cell.content ?? cell)).join('|'))
      .join(' / '),
  );

test.each([
  ['each fills in other rows', '| / | / |', 'a|1 / | / c|3', '| / b|2 / |', 'a|1 / b|2 / c|3'],
  ['each fills in another cell of a row', 'a||', 'a|x|', 'a||y', 'a|x|y'],
  ['both write in one cell', 'el plan', 'el plan de hoy', 'ya el plan', 'ya el plan de hoy'],
  ['both change one word', 'plan', 'planes', 'planta', 'planta\nplanes'],
  ['each adds a row', 'a|1', 'a|1 / m|2', 'a|1 / t|3', 'a|1 / t|3 / m|2'],
  ['one adds a row above, one writes', 'a| / b|', 'n|0 / a| / b|', 'a| / b|2', 'n|0 / a| / b|2'],
  ['one adds an empty row', '| / |', 'a| / | / |', '| / |z', 'a| / |z / |'],
  ['one adds a column, one a row', 'a|b', 'a|n|b', 'a|b / c|d', 'a|n|b / c||d'],
  [
    'one takes a row out, one writes in another',
    'a| / b| / c|',
    'a| / c|',
    'a| / b| / c|3',
    'a| / c|3',
  ],
  ['one takes out the row in which the other writes', 'a| / b|', 'a|', 'a| / b|2', 'a| / b|2'],
  ['one takes a column out', 'a|x|1 / b|y|', 'a|1 / b|', 'a|x|1 / b|y|2', 'a|1 / b|2'],
  ['what was saved comes again', 'a', 'a / b / c', 'a / b', 'a / b / c'],
])('a table: %s', (_, base, mine, theirs, merged) => {
  for (const isFromServer of [false, true]) {
    const before = tableOf(base, { isFromServer });
    expect(tablesIn(mergeContents(tableOf(mine), before, tableOf(theirs)))).toEqual([merged]);
  }
});

test('a table that both were shown before it was stored is one', () =>
  expect(tablesIn(mergeContents(tableOf('a|x / b|'), '', tableOf('a| / b|y')))).toEqual([
    'a|x / b|y',
  ]));

test('a table whose cells span others is one while it keeps its shape, else it stands there twice, and stays so', () => {
  const [mine = '', base = '', theirs = '', withRow = ''] = [
    'a|x|',
    'a||',
    'a||y',
    'a||y / b||',
  ].map((text) => tableOf(text, { colspan: 2 }));
  expect(tablesIn(mergeContents(mine, base, theirs))).toEqual(['a|x|y']);
  const both = mergeContents(mine, base, withRow);
  expect(tablesIn(both)).toEqual(['a||y / b||', 'a|x|']);
  const [first, second] = JSON.parse(both);
  const [longer] = JSON.parse(tableOf('a|x|z', { colspan: 2 }));
  const next = JSON.stringify([first, { ...second, content: longer.content }]);
  expect(tablesIn(mergeContents(next, both, both))).toEqual(['a||y / b||', 'a|x|z']);
});
