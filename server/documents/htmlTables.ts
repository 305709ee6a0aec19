import { textosYEtiquetas } from '../../src/records/html';

export interface HtmlTable {
  rows: { cells: HtmlCell[] }[];
  /** What stands in none of its cells, such as its title. */
  html: string;
}

export interface HtmlCell {
  html: string;
  props: { colspan?: string | undefined; rowspan?: string | undefined };
}

/** The texts of an HTML and the tags between them, taking turns. A table is one of these, and has its cells in it. */
export function piecesWithTables(html: string): (string | HtmlTable)[] {
  const pieces: (string | HtmlTable)[] = [];
  let table: HtmlTable | undefined;
  let cell: HtmlCell | undefined;
  /** Those around what is being read that stand in a cell themselves. */
  let within = 0;
  textosYEtiquetas(html).forEach((piece, index) => {
    const tag = index % 2 && /^<(\/?(?:table|tr|td|th))[\s>]/i.exec(piece)?.[1]?.toLowerCase();
    if (!table) {
      if (tag === 'table') table = { rows: [], html: '' };
      pieces.push(table ?? piece);
      return;
    }
    if (within === 0 && tag && tag !== 'table') {
      cell = undefined;
      if (tag === '/table') table = undefined;
      if (tag === 'tr') table?.rows.push({ cells: [] });
      if (tag !== 'td' && tag !== 'th') return;
      const span = (name: string) => new RegExp(`\\b${name}="?(\\d+)`, 'i').exec(piece)?.[1];
      cell = { html: '', props: { colspan: span('colspan'), rowspan: span('rowspan') } };
      if (table?.rows.length === 0) table.rows.push({ cells: [] });
      table?.rows.at(-1)?.cells.push(cell);
      return;
    }
    if (tag === 'table') within += 1;
    if (tag === '/table') within -= 1;
    (cell ?? table).html += piece;
  });
  return pieces;
}
