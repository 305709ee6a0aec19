import { diffDeRenglones } from '../../../src/records/mergeLines';

/** What something in a new text was before. */
interface Followed {
  old: number;
  /** It left its neighbours. */
  isMoved: boolean;
}

/** Beyond this, comparing takes longer than anybody waits. */
const MOST_PAIRS = 25_000_000;
/** Among so many of those that were in its place one is looked for that it is like. */
const NEAR = 20;

/**
 * What each item of a list was before somebody wrote the list anew: the same, also where it was moved, or else one in
 * its place that it `isLike`, which may be the only one there. Those that didn't move are in their order.
 */
export function follow(
  before: readonly string[],
  after: readonly string[],
  isLike: (old: number, now: number, isOnly: boolean) => boolean,
): (Followed | undefined)[] {
  const found = after.map((): Followed | undefined => undefined);
  const left = new Set(before.keys());
  const take = (now: number, old: number, isMoved = false) => {
    found[now] = { old, isMoved };
    left.delete(old);
  };
  const same = commonEnd(before, after);
  const [oldEnd, newEnd] = [before.length - same, after.length - same];
  if (oldEnd * newEnd <= MOST_PAIRS) {
    for (const change of diffDeRenglones(before.slice(0, oldEnd), after.slice(0, newEnd))) {
      if (change.kind === 'keep') take(change.new, change.old);
    }
  }
  for (let at = 0; at < same; at++) take(newEnd + at, oldEnd + at);

  let [from, start] = [0, 0];
  const gaps: { olds: number[]; news: number[] }[] = [];
  for (let now = 0; now <= after.length; now++) {
    const end = now === after.length ? before.length : found[now]?.old;
    if (end === undefined) continue;
    gaps.push({ olds: range(from, end), news: range(start, now) });
    [from, start] = [end + 1, now + 1];
  }
  const elsewhere = new Map<string, number[]>();
  for (const old of left) {
    const key = before[old] ?? '';
    const alike = elsewhere.get(key) ?? [];
    elsewhere.set(key, alike);
    alike.push(old);
  }
  after.forEach((key, now) => {
    const old = found[now] ? undefined : elsewhere.get(key)?.shift();
    if (old !== undefined) take(now, old, true);
  });
  for (const { olds, news } of gaps) {
    const changed = olds.filter((old) => left.has(old));
    const written = news.filter((now) => !found[now]);
    const isOnly = changed.length === 1 && written.length === 1;
    for (const now of written) {
      const at = changed.slice(0, NEAR).findIndex((old) => isLike(old, now, isOnly));
      const [old] = at < 0 ? [] : changed.splice(0, at + 1).slice(-1);
      if (old !== undefined) take(now, old);
    }
  }
  return found;
}

function commonEnd(before: readonly string[], after: readonly string[]): number {
  let same = 0;
  while (
    same < Math.min(before.length, after.length) &&
    before.at(-1 - same) === after.at(-1 - same)
  ) {
    same += 1;
  }
  return same;
}

const range = (from: number, to: number) =>
  Array.from({ length: Math.max(0, to - from) }, (_, index) => from + index);
