import { between } from './between';
import { objectsIn } from './richContent';

/** No table is wider, whatever a cell says that it spans. */
const MOST_COLUMNS = 200;

/** The cells of a stored table by row and column. One that spans several stands at the first, and null at the others. */
export function cellsInPlace<Cell extends object>(table: unknown): (Cell | null)[][] {
  const { rows } = (table ?? {}) as { rows?: unknown };
  const written = objectsIn<{ cells?: unknown }>(rows).map((row) => objectsIn<Cell>(row.cells));
  const grid = written.map((): (Cell | null)[] => []);
  written.forEach((cells, row) => {
    let column = 0;
    for (const cell of cells) {
      while (grid[row]?.[column] !== undefined) column += 1;
      const { colspan, rowspan } = spansOf(cell);
      for (const covered of grid.slice(row, row + rowspan)) {
        for (let beside = 0; beside < colspan; beside++) covered[column + beside] = null;
      }
      (grid[row] as unknown[])[column] = cell;
    }
  });
  // A row that ends early leaves holes where one above reaches further down.
  return grid.map((cells) => Array.from(cells, (cell) => cell ?? null));
}

export function spansOf(cell: object): { colspan: number; rowspan: number } {
  const { props } = cell as { props?: { colspan?: unknown; rowspan?: unknown } };
  const span = (value: unknown) => between(Math.trunc(Number(value)) || 1, 1, MOST_COLUMNS);
  return { colspan: span(props?.colspan), rowspan: span(props?.rowspan) };
}
