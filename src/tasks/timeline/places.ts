import type { Lugar } from './drag';
import { TODO } from './rows';

/** What marks a line of the grid as a place where a task can be dropped. */
export const marcaDeLugar = (tipo: 'col' | 'grupo' | 'tarea', { colId, grupoId }: Lugar) => ({
  'data-fila': tipo,
  'data-col': colId,
  'data-grupo': grupoId,
});

/** The scroll bar lies there: it counts as the row above it. */
const BOTTOM = 10;

export function lugarBajo(grid: Element, x: number, y: number): Lugar | null {
  const { left, right, bottom } = grid.getBoundingClientRect();
  const isAtBottom = x >= left && x <= right && y <= bottom && y > bottom - BOTTOM;
  return lugarEn(grid, x, y) ?? (isAtBottom ? lugarEn(grid, x, bottom - BOTTOM - 1) : null);
}

function lugarEn(grid: Element, x: number, y: number): Lugar | null {
  const row = document.elementFromPoint(x, y)?.closest<HTMLElement>('[data-fila]');
  if (!row || !grid.contains(row)) return null;
  return { colId: row.dataset.col ?? '', grupoId: row.dataset.grupo ?? TODO };
}
