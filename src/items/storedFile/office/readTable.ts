import { between } from '../../../records/between';
import { decodedText } from '../../../records/decodedText';
import { type Cell, MOST_COLUMNS, type Sheet } from '../../../records/office/readWorkbook';

/** How much of a sheet is shown. */
export const MOST_ROWS = 2000;

/** What may stand between two cells. Where decimals have a comma, it is mostly the semicolon. */
const SIGNS = [';', '\t', ','];

const NUMBER = /^[-+]?[$€]?\s?\d[\d.,]*\s?[%€]?$/;

/** A sheet that is plain text: one row a line. What is written between quotes may hold anything. */
export function readTable(file: Uint8Array): Sheet[] {
  const text = decodedText(file);
  const [first = ''] = text.split(/\r|\n/, 1);
  const count = (sign: string) => first.replace(/"[^"]*"/g, '').split(sign).length;
  const sign = SIGNS.toSorted((a, b) => count(b) - count(a))[0];
  const cells = new RegExp(`(?:"((?:""|[^"])*)"|([^${sign}\\r\\n]*))(${sign}|\\r\\n?|\\n|$)`, 'gy');

  const rows: Cell[][] = [[]];
  let isCut = false;
  while (cells.lastIndex < text.length && !isCut) {
    const [, quoted, plain = '', end] = cells.exec(text) ?? [];
    const written = quoted?.replaceAll('""', '"') ?? plain.trim();
    const row = rows.at(-1);
    if (row && row.length < MOST_COLUMNS) {
      row.push({ text: written, isNumber: NUMBER.test(written) });
    }
    if (end === sign || cells.lastIndex === text.length) continue;
    isCut = rows.length === MOST_ROWS;
    if (!isCut) rows.push([]);
  }
  return [{ name: '', rows: text ? rows : [], widths: widthsOf(rows), isCut }];
}

/** In letters, as the cells at its top need it. */
const widthsOf = (rows: readonly Cell[][]): number[] =>
  (rows[0] ?? []).map((_, column) => {
    const lengths = rows.slice(0, 100).map((row) => row[column]?.text.length ?? 0);
    return between(Math.max(...lengths) + 2, 8, 40);
  });
