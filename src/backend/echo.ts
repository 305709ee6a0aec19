import type { RowId } from './events';

const WRITE_MS = 15_000;
const SETTLED_MS = 5_000;

/** What the backend announces on a workspace's channel. */
export type WorkspaceChange = { tabla: string; op?: string; filas?: RowId[] };

/** Until when an announcement of a row counts as the echo of this page's own save. */
const ownWrites = new Map<string, number>();

const keyOf = (table: string, id: RowId) => `${table}:${id}`;

export function markOwnWrite(table: string, id: RowId | null | undefined) {
  if (id === null || id === undefined || id === '') return;
  ownWrites.set(keyOf(table, id), Date.now() + WRITE_MS);
}

/** The save has returned: its announcement can't be far. */
export function settleOwnWrite(table: string, id: RowId) {
  const until = ownWrites.get(keyOf(table, id));
  if (until === undefined) return;
  ownWrites.set(keyOf(table, id), Math.min(until, Date.now() + SETTLED_MS));
}

/** One row that somebody else changed makes the whole announcement foreign. */
export function isOwnEcho({ tabla, op, filas }: WorkspaceChange): boolean {
  if (op !== 'UPDATE' || !Array.isArray(filas) || filas.length === 0) return false;
  const now = Date.now();
  for (const [key, until] of ownWrites) {
    if (until <= now) ownWrites.delete(key);
  }
  return filas.every((id) => ownWrites.has(keyOf(tabla, id)));
}
