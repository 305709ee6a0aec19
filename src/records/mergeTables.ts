import { isRecord } from './isRecord';
import { type Bloque, parrafoDeTexto, textoInline } from './richContent';
import { spansOf } from './tableCells';

export interface Table {
  rows: { cells: unknown[] }[];
  columnWidths?: unknown[];
}

/** Cells by row and column. */
type Grid = Bloque[][];

/** A row or column of the united table: its place in each version, -1 where that doesn't have it. */
interface Track {
  mine: number;
  base: number;
  theirs: number;
}

/** Beyond this, comparing takes longer than anybody waits. */
const MOST_PAIRS = 250_000;

export const isTable = (content: unknown): content is Table =>
  isRecord(content) && 'rows' in content && Array.isArray(content.rows);

/** What its cells say, each in a line of its own. */
export const textOfTable = ({ rows }: Table): string =>
  rows.flatMap(({ cells }) => cells.map((cell) => textOf(cellOf(cell)))).join('\n');

/**
 * One table out of two that grew from the same one, row by row and cell by cell. `settle` unites two versions of a cell,
 * and gives back both where that can't be done. Null where somebody changed more than the words of a table whose cells
 * span several rows or columns.
 */
export function mergeTables(
  mine: Table,
  base: unknown,
  theirs: Table,
  settle: (mine: Bloque, before: Bloque, theirs: Bloque) => Bloque[],
): Table | null {
  const before = isTable(base) ? base : emptied(theirs);
  const [own, old, other] = [mine, before, theirs].map(gridOf);
  if (!own || !old || !other) return mergeCells(mine, before, theirs, settle);
  const rows = unite(own, old, other);
  const columns = unite(turned(own), turned(old), turned(other));
  if (!rows || !columns) return null;

  const cellAt = (row: Track, column: Track): Bloque => {
    const left = own[row.mine]?.[column.mine];
    const right = other[row.theirs]?.[column.theirs];
    if (!left || !right) return left ?? right ?? EMPTY;
    return settle(left, old[row.base]?.[column.base] ?? EMPTY, right).reduce(below);
  };
  const widthOf = ({ mine: left, base: middle, theirs: right }: Track) => {
    const [own, old, other] = [
      mine.columnWidths?.[left],
      before.columnWidths?.[middle],
      theirs.columnWidths?.[right],
    ];
    return (own === old ? other : own) ?? null;
  };
  return {
    ...(lookOf(mine) === lookOf(before) ? theirs : mine),
    columnWidths: columns.map(widthOf),
    rows: rows.map((row) => ({ cells: columns.map((column) => cellAt(row, column)) })),
  };
}

/** Where all three are made of the same cells. */
function mergeCells(
  mine: Table,
  base: Table,
  theirs: Table,
  settle: Parameters<typeof mergeTables>[3],
): Table | null {
  const [own, old, other] = [mine, base, theirs].map(({ rows }) =>
    rows.map(({ cells }) => cells.map(cellOf)),
  ) as [Grid, Grid, Grid];
  const [shape, ...others] = [own, old, other].map((grid) =>
    JSON.stringify(grid.map((row) => row.map(spansOf))),
  );
  if (others.some((one) => one !== shape)) return null;
  const cellAt = (cell: Bloque, row: number, column: number) =>
    settle(cell, old[row]?.[column] ?? EMPTY, other[row]?.[column] ?? EMPTY).reduce(below);
  return {
    ...theirs,
    rows: own.map((cells, row) => ({
      cells: cells.map((cell, column) => cellAt(cell, row, column)),
    })),
  };
}

const EMPTY: Bloque = { type: 'tableCell', content: [] };

export function cellOf(cell: unknown): Bloque {
  const { content, ...rest }: Bloque =
    isRecord(cell) && !Array.isArray(cell) ? cell : { content: cell };
  const runs = typeof content === 'string' ? parrafoDeTexto(content).content : content;
  return { ...EMPTY, ...rest, content: runs ?? [] };
}

const textOf = ({ content }: Bloque) => textoInline(content);

const below = (above: Bloque, { content }: Bloque): Bloque => ({
  ...above,
  content: [above.content, parrafoDeTexto('\n').content, content].flat(),
});

const lookOf = ({ rows: _, columnWidths: __, ...look }: Table) => JSON.stringify(look);

const emptied = (table: Table): Table => ({
  ...table,
  rows: table.rows.map(({ cells }) => ({ cells: cells.map(() => EMPTY) })),
});

function gridOf({ rows }: Table): Grid | null {
  const grid = rows.map(({ cells }) => cells.map(cellOf));
  const isEven = grid.every((row) => row.length === grid[0]?.length);
  const isJoined = (cell: Bloque) => Object.values(spansOf(cell)).some((span) => span > 1);
  return isEven && !grid.flat().some(isJoined) ? grid : null;
}

const turned = (grid: Grid): Grid =>
  (grid[0] ?? []).map((_, column) => grid.map((row) => row[column] ?? EMPTY));

/** What the cells of a row say, or those of a column. */
type Texts = readonly string[];

/** The rows of both, or the columns. */
function unite(...versions: [mine: Grid, base: Grid, theirs: Grid]): Track[] | null {
  const textsIn = (grid: Grid): Texts[] => grid.map((cells) => cells.map(textOf));
  const [own, old, other] = [textsIn(versions[0]), textsIn(versions[1]), textsIn(versions[2])];
  if (old.length * Math.max(own.length, other.length) > MOST_PAIRS) return null;
  const [inMine, inTheirs] = [placesIn(own, old), placesIn(other, old)];
  const tracks: Track[] = [];
  let [left, right] = [0, 0];
  const addNew = (mine: number, theirs: number) => {
    const added = range(left, mine);
    for (const place of range(right, theirs)) {
      // An earlier save may have brought it to the other one.
      const same = added.findIndex((one) => isOne(own[one] ?? [], other[place] ?? []));
      const [partner = -1] = same < 0 ? [] : added.splice(same, 1);
      tracks.push({ mine: partner, base: -1, theirs: place });
    }
    tracks.push(...added.map((place) => ({ mine: place, base: -1, theirs: -1 })));
    [left, right] = [Math.max(left, mine + 1), Math.max(right, theirs + 1)];
  };
  old.forEach((texts, base) => {
    const [mine = -1, theirs = -1] = [inMine[base], inTheirs[base]];
    addNew(mine, theirs);
    // What somebody took out goes, unless the other one wrote in it.
    const now = own[mine] ?? other[theirs];
    const isInBoth = mine >= 0 && theirs >= 0;
    if (isInBoth || (now && saidIn(now) !== saidIn(texts))) tracks.push({ mine, base, theirs });
  });
  addNew(own.length, other.length);
  return tracks;
}

const range = (from: number, to: number) =>
  Array.from({ length: Math.max(0, to - from) }, (_, index) => from + index);

const saidIn = (texts: Texts) => texts.filter(Boolean).join('\n');

/** Whether one of them is the other one, written on. */
const isOne = (one: Texts, other: Texts) => goesOn(one, other) || goesOn(other, one);
const goesOn = (longer: Texts, shorter: Texts) =>
  shorter.every((text, at) => longer[at]?.startsWith(text));

/** Where each row of the base stands in a table that grew from it, or -1: as many as keep their order. */
function placesIn(now: readonly Texts[], base: readonly Texts[]): number[] {
  const width = now.length + 1;
  const best = new Uint32Array(width * (base.length + 1));
  const from = (b: number, n: number) => best[b * width + n] ?? 0;
  /** An empty row may have become any other one. */
  const together = (b: number, n: number) => {
    const inCommon = base[b]?.filter((text) => text && now[n]?.some((one) => one.startsWith(text)));
    return 1 + (inCommon?.length ?? 0) + from(b + 1, n + 1);
  };
  for (let b = base.length - 1; b >= 0; b--) {
    for (let n = now.length - 1; n >= 0; n--) {
      best[b * width + n] = Math.max(together(b, n), from(b + 1, n), from(b, n + 1));
    }
  }
  let n = 0;
  return base.map((_, b) => {
    while (n < now.length && together(b, n) < from(b, n) && from(b, n + 1) === from(b, n)) n++;
    return n < now.length && together(b, n) === from(b, n) ? n++ : -1;
  });
}
