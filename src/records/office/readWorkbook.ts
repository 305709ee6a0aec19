import { builtInFormat, formatNumber } from './numberFormat';
import { element, elements, unescaped, withoutPrefixes, writtenIn } from './xml';
import { textOf, unpack } from './zip';

/** How much of a row is read. */
export const MOST_COLUMNS = 200;
/** No sheet has more, whatever it says. */
const ROWS = 1_048_576;

export interface Cell {
  text: string;
  isNumber?: boolean;
  isBold?: boolean;
  /** Six hexadecimal digits. */
  fill?: string | undefined;
  colSpan?: number;
  rowSpan?: number;
}

export interface Sheet {
  name: string;
  /** Undefined where nothing stands, null where another cell reaches. */
  rows: (Cell | null | undefined)[][];
  /** How wide the columns are, in letters. */
  widths: number[];
  isCut: boolean;
}

interface Look {
  format: string;
  isBold: boolean;
  fill: string | undefined;
}

/** The sheets of a workbook as they show, with the results that its formulas had. Hidden ones stay away. */
export function readWorkbook(
  file: Uint8Array,
  { locale, mostRows = ROWS }: { locale: string; mostRows?: number },
): Sheet[] {
  const parts = unpack(
    file,
    /^\/?xl\/(workbook|sharedStrings|styles|worksheets\/[^/]+|_rels\/workbook)\.xml/,
  );
  const part = (name: string) => withoutPrefixes(textOf(parts[name] ?? parts[`/${name}`]));
  const workbook = part('xl/workbook.xml');
  const targets = new Map(
    Array.from(elements(part('xl/_rels/workbook.xml.rels'), 'Relationship'), ({ attributes }) => [
      attributes.Id,
      attributes.Target,
    ]),
  );
  const texts = Array.from(elements(part('xl/sharedStrings.xml'), 'si'), ({ inside }) =>
    writtenIn(inside),
  );
  const looks = readLooks(part('xl/styles.xml'), locale);
  const starts1904 = /^(1|true)$/.test(element(workbook, 'workbookPr')?.attributes.date1904 ?? '');
  const book = { texts, looks, locale, mostRows, offset: starts1904 ? 1462 : 0 };
  return Array.from(elements(workbook, 'sheet'))
    .filter(({ attributes: { state = 'visible' } }) => state === 'visible')
    .map(({ attributes }) => {
      const target = targets.get(attributes['r:id'] ?? '') ?? '';
      const path = target.startsWith('/') ? target.slice(1) : `xl/${target}`;
      return { name: attributes.name ?? '', ...readSheet(part(path), book) };
    });
}

function readLooks(styles: string, locale: string): Look[] {
  const own = new Map(
    Array.from(elements(styles, 'numFmt'), ({ attributes }) => [
      Number(attributes.numFmtId),
      attributes.formatCode ?? '',
    ]),
  );
  const inside = (name: string) => element(styles, name)?.inside ?? '';
  const fonts = Array.from(elements(inside('fonts'), 'font'), (font) => {
    const bold = element(font.inside, 'b');
    return bold !== undefined && !/^(0|false)$/.test(bold.attributes.val ?? '');
  });
  const fills = Array.from(elements(inside('fills'), 'fill'), (fill) => {
    const colour = element(fill.inside, 'fgColor')?.attributes.rgb ?? '';
    return /^(?:[\da-f]{2})?([\da-f]{6})$/i.exec(colour)?.[1];
  });
  return Array.from(elements(inside('cellXfs'), 'xf'), ({ attributes }) => {
    const id = Number(attributes.numFmtId) || 0;
    return {
      format: own.get(id) ?? builtInFormat(id, locale),
      isBold: fonts[Number(attributes.fontId)] ?? false,
      fill: fills[Number(attributes.fillId)],
    };
  });
}

interface Book {
  texts: string[];
  looks: Look[];
  locale: string;
  mostRows: number;
  /** Days between its first day and the usual one. */
  offset: number;
}

function readSheet(xml: string, book: Book): Omit<Sheet, 'name'> {
  const rows: Sheet['rows'] = [];
  let isCut = false;
  for (const { attributes, inside } of elements(element(xml, 'sheetData')?.inside ?? '', 'row')) {
    const at = attributes.r ? Number(attributes.r) - 1 : rows.length;
    if (!(at < book.mostRows)) {
      isCut = true;
      break;
    }
    while (rows.length <= at) rows.push([]);
    const row = rows[at] ?? [];
    for (const cell of elements(inside, 'c')) {
      const column = cell.attributes.r ? placeOf(cell.attributes.r).column : row.length;
      if (column < MOST_COLUMNS) row[column] = readCell(cell, book);
      else isCut = true;
    }
  }
  merge(rows, xml);
  const widths: number[] = [];
  for (const { attributes } of elements(element(xml, 'cols')?.inside ?? '', 'col')) {
    const last = Math.min(MOST_COLUMNS, Number(attributes.max));
    for (let at = Number(attributes.min); at <= last; at++)
      widths[at - 1] = Number(attributes.width);
  }
  return { rows, widths, isCut };
}

function readCell(
  { attributes, inside }: { attributes: Record<string, string>; inside: string },
  { texts, looks, locale, offset }: Book,
): Cell | undefined {
  const look = looks[Number(attributes.s) || 0];
  const drawn = { isBold: look?.isBold ?? false, fill: look?.fill };
  const value = unescaped(element(inside, 'v')?.inside ?? '');
  switch (attributes.t) {
    case 's':
      return { text: texts[Number(value)] ?? '', ...drawn };
    case 'inlineStr':
      return { text: writtenIn(inside), ...drawn };
    case 'b':
      return { text: value === '1' ? 'TRUE' : 'FALSE', ...drawn };
    case 'str':
    case 'e':
    case 'd':
      return { text: value, ...drawn };
  }
  if (value === '') return drawn.fill ? { text: '', ...drawn } : undefined;
  const format = look?.format ?? '';
  const isDate = /[yd]/i.test(format.replace(/"[^"]*"|\[[^\]]*\]|\\./g, ''));
  const text = formatNumber(Number(value) + (isDate ? offset : 0), format, locale);
  return { text, isNumber: true, ...drawn };
}

/** Each merged range is its first cell, as large as what is shown of the range. */
function merge(rows: Sheet['rows'], xml: string) {
  for (const { attributes } of elements(xml, 'mergeCell')) {
    const [from = '', to = from] = (attributes.ref ?? '').split(':');
    const [first, last] = [placeOf(from), placeOf(to)];
    const bottom = Math.min(last.row, rows.length - 1);
    const right = Math.min(last.column, MOST_COLUMNS - 1);
    const row = rows[first.row];
    if (!row || bottom < first.row || right < first.column) continue;
    const merged = {
      ...(row[first.column] ?? { text: '' }),
      colSpan: right - first.column + 1,
      rowSpan: bottom - first.row + 1,
    };
    for (let y = first.row; y <= bottom; y++) {
      for (let x = first.column; x <= right; x++) (rows[y] ?? [])[x] = null;
    }
    row[first.column] = merged;
  }
}

/** "C7" is the third column of the seventh row; both are counted from 0. */
function placeOf(name: string): { column: number; row: number } {
  const [, letters = '', digits = ''] = /^\$?([A-Z]+)\$?(\d+)$/i.exec(name) ?? [];
  let column = 0;
  for (const letter of letters.toUpperCase()) column = column * 26 + letter.charCodeAt(0) - 64;
  return { column: column - 1, row: Number(digits) - 1 };
}
