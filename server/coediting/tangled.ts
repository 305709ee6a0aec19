import * as Y from 'yjs';

/** What several wrote in one place, each without the others, takes too long to be put in order. */
export class TooTangled extends Error {}

/** People who were away for days need a few milliseconds. Whoever pastes states of their own making needs minutes. */
const LONGEST_MS = 500;

let left = Number.POSITIVE_INFINITY;

const { integrate } = Y.Item.prototype;

/** Where a piece meets others at its place, the library compares it with each of them. */
function meetsOthers({ left, right }: Y.Item): boolean {
  return left ? left.right !== right : !right || right.left !== null;
}

Y.Item.prototype.integrate = function (this: Y.Item, transaction, offset) {
  if (left === Number.POSITIVE_INFINITY || !meetsOthers(this)) {
    integrate.call(this, transaction, offset);
    return;
  }
  if (left < 0) throw new TooTangled('Too much was written in one place.');
  const started = performance.now();
  integrate.call(this, transaction, offset);
  left -= performance.now() - started;
};

/** Does what brings shared texts together, and throws where that would hold up everybody. */
export function untangled<Result>(work: () => Result): Result {
  const isInner = left !== Number.POSITIVE_INFINITY;
  if (isInner) return work();
  left = LONGEST_MS;
  try {
    return work();
  } finally {
    left = Number.POSITIVE_INFINITY;
  }
}
