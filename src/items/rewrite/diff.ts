import { commonLengths } from '../../records/commonLengths';

/** A run of items that both lists have, or only the old or the new one. */
export interface Run {
  kind: 'same' | 'removed' | 'added';
  /** Where the run begins in each list. */
  old: number;
  new: number;
  length: number;
}

/** More comparisons than this would keep the page waiting: what lies between counts as written anew. */
const MOST = 16_000_000;

/** The longest common run of both lists, and what was removed and added around it; removals come first. */
export function diffLists(before: readonly string[], after: readonly string[]): Run[] {
  let start = 0;
  while (start < Math.min(before.length, after.length) && before[start] === after[start]) start++;
  let end = 0;
  const rest = Math.min(before.length, after.length) - start;
  while (end < rest && before.at(-1 - end) === after.at(-1 - end)) end++;

  const runs: Run[] = [];
  const add = (kind: Run['kind'], old: number, next: number, length = 1) => {
    const last = runs.at(-1);
    if (length === 0) return;
    if (last?.kind === kind) last.length += length;
    else runs.push({ kind, old, new: next, length });
  };

  add('same', 0, 0, start);
  const [rows, columns] = [before.length - start - end, after.length - start - end];
  if (rows * columns > MOST) {
    add('removed', start, start, rows);
    add('added', start + rows, start, columns);
  } else {
    const common = commonLengths(before, after, start, rows, columns);
    const width = columns + 1;
    let [row, column] = [0, 0];
    while (row < rows || column < columns) {
      const [old, next] = [start + row, start + column];
      const below = common[(row + 1) * width + column] ?? 0;
      const beside = common[row * width + column + 1] ?? 0;
      if (row < rows && column < columns && before[old] === after[next]) {
        add('same', old, next);
        row++;
        column++;
      } else if (row < rows && (column === columns || below >= beside)) {
        add('removed', old, next);
        row++;
      } else {
        add('added', old, next);
        column++;
      }
    }
  }
  add('same', before.length - end, after.length - end, end);
  return removalsFirst(runs);
}

/** Between two runs that stayed, what is gone and what came in its place are one run each. */
function removalsFirst(runs: readonly Run[]): Run[] {
  const ordered: Run[] = [];
  for (const run of runs) {
    const changes = ordered.slice(ordered.findLastIndex(({ kind }) => kind === 'same') + 1);
    const known = changes.find(({ kind }) => kind === run.kind);
    if (run.kind !== 'same' && known) known.length += run.length;
    else if (run.kind === 'removed') ordered.splice(ordered.length - changes.length, 0, run);
    else ordered.push(run);
  }
  return ordered;
}
