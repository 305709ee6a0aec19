import { useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { createSignal } from '../../platform/signal';
import type { TaskId } from '../store/types';

/** A task whose title is being written, or a group that gets a new one. */
type Place = 'task' | 'group';

const written: Record<Place, TaskId | null> = { task: null, group: null };
const changed = createSignal();

/** Somebody writes there, until it is null again. */
export function useWriting(place: Place, id: TaskId | null): void {
  useEffect(() => {
    if (id === null) return;
    written[place] = id;
    changed.tell();
    return () => {
      if (written[place] === id) written[place] = null;
      changed.tell();
    };
  }, [place, id]);
}

export const useIsWriting = (): boolean =>
  useSyncExternalStore(changed.listen, () => written.task !== null || written.group !== null);

/**
 * What somebody writes in stays on the screen until they are through, whatever others do meanwhile. `stays`
 * makes it out of what it was when they began, and what it is now, if it still belongs to these rows.
 */
export function useKeepWritten<Row extends { id: TaskId }>(
  place: Place,
  rows: readonly Row[],
  stays: (before: Row, now: Row | undefined) => Row,
): readonly Row[] {
  const id = useSyncExternalStore(changed.listen, () => written[place]);
  const [kept, setKept] = useState<{ row: Row; at: number } | null>(null);
  if (id !== (kept?.row.id ?? null)) {
    const at = rows.findIndex((row) => row.id === id);
    const row = rows[at];
    if (row || kept) setKept(row ? { row, at } : null);
  }
  return useMemo(() => {
    if (!kept) return rows;
    const { row, at } = kept;
    const now = rows.findIndex(({ id }) => id === row.id);
    return now < 0
      ? rows.toSpliced(at, 0, stays(row, undefined))
      : rows.with(now, stays(row, rows[now]));
  }, [rows, kept, stays]);
}
