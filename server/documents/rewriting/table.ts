/*
 * Carries the corrections made in a Markdown table over to the stored one. Where the number of
 * columns is the same, rows are paired by `follow` and corrected cell by cell; otherwise
 * `mergeTables` works out the columns. In both ways the stored table is first laid out as a grid,
 * so that a column means the same there as in Markdown, which has no joined cells.
 */
import { cellOf, mergeTables, type Table } from '../../../src/records/mergeTables';
import { type Bloque, textoInline } from '../../../src/records/richContent';
import { cellsInPlace, spansOf } from '../../../src/records/tableCells';
import { alike, type Correction, correctedLine, correctedProps } from './corrected';
import { follow } from './follow';

/** A table with what its cells say now, as wide and coloured as it was. Cells stay joined where nothing parts them. */
export function correctedTable({ stored, told, now }: Correction<Table>): Table {
  const grid = cellsInPlace<Bloque>(stored);
  const [before, after] = [cellsOf(told), cellsOf(now)];
  // The first row stands for the width of the whole table.
  if (before[0]?.length !== after[0]?.length) {
    const cells = apart(grid);
    const parted = { ...stored, rows: cells.map((cells) => ({ cells })) };
    const settle = (now: Bloque, told: Bloque, stored: Bloque) => [
      correctedCell({ stored, told, now }),
    ];
    return mergeTables(now, told, parted, settle) ?? now;
  }
  const texts = [before.map(textOf), after.map(textOf)] as const;
  const isAlike = alike(...texts);
  const found = follow(...texts, (old, row, isOnly) => isOnly || isAlike(old, row));
  // It is all or nothing: one joined cell that can't stay parts all of them.
  const cells = staysJoined(grid, after, found) ? grid : apart(grid);
  const rows = now.rows.map((row, place) => {
    // A row without a pair looks up -1, finds nothing and is taken as it was written.
    const { old = -1 } = found[place] ?? {};
    const stored = cells[old];
    const written = after[place] ?? [];
    if (!stored) return row;
    // Places covered by a joined cell are null in the grid and are left out again here, since a
    // stored row doesn't list them.
    const corrected = stored.flatMap((cell, column) => {
      const [told, now] = [before[old]?.[column], written[column]];
      if (!cell) return [];
      return told && now ? correctedCell({ stored: cell, told, now }) : cell;
    });
    return { ...row, cells: [...corrected, ...written.slice(stored.length)] };
  });
  return { ...stored, rows };
}

type Cells = readonly Bloque[];

const cellsOf = ({ rows }: Table): Cells[] => rows.map(({ cells }) => cells.map(cellOf));
const textOf = (cells: Cells) => cells.map(({ content }) => textoInline(content)).join('\n');

function correctedCell({ stored, told, now }: Correction<Bloque>): Bloque {
  const cell = cellOf(stored);
  return {
    ...cell,
    props: correctedProps({ stored: cell, told, now }),
    content: correctedLine({ stored: cell.content, told: told.content, now: now.content }),
  };
}

type Grid = readonly (readonly (Bloque | null)[])[];

/** Whether the rows of each joined cell are still together, and nobody wrote where it lies. */
function staysJoined(grid: Grid, after: readonly Cells[], found: ReturnType<typeof follow>) {
  // Leads from the old place of a row to its new one; rows that are gone have no entry.
  const placeOf = new Map(found.flatMap((row, place) => (row ? [[row.old, place]] : [])));
  return grid.every((cells, row) =>
    cells.every((cell, column) => {
      if (!cell) return true;
      const { colspan, rowspan } = spansOf(cell);
      const covered = grid.slice(row, row + rowspan).map((_, below) => placeOf.get(row + below));
      const [first] = covered;
      // A joined cell whose first row is gone is no obstacle if all its other rows went with it.
      if (first === undefined) return covered.every((place) => place === undefined);
      return covered.every((place, below) => {
        // In its first row the cell itself is skipped, in the rows below it isn't: "a" over two
        // rows at column 0 looks at nothing beside it, then at column 0 of the next row, which
        // must be blank.
        const beside = after[first + below]?.slice(column + (below ? 0 : 1), column + colspan);
        return place === first + below && !textOf(beside ?? []).trim();
      });
    }),
  );
}

const apart = (grid: Grid): Bloque[][] =>
  grid.map((cells) =>
    cells.map((cell) => {
      // A covered place becomes an empty cell of its own, so each row has as many cells as the
      // table has columns.
      const { props, ...whole } = cellOf(cell ?? []);
      return { ...whole, props: { ...props, colspan: 1, rowspan: 1 } };
    }),
  );
