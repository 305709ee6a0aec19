/** What was kept, put in or taken out, one after the other, from the beginning of a text. */
type Delta = readonly { retain?: number; insert?: unknown; delete?: number }[];

/** Where a cursor stands after a change of somebody else: behind the same letter as before. */
export function caretAfter(delta: Delta, before: number): number {
  let caret = before;
  let at = 0;
  for (const { retain = 0, insert = '', delete: removed = 0 } of delta) {
    const inserted = typeof insert === 'string' ? insert.length : 0;
    if (at < caret) caret = removed ? Math.max(at, caret - removed) : caret + inserted;
    at += retain + inserted;
  }
  return caret;
}
