/**
 * `scripts/watch.mjs` starts the server again where it ends by itself. It hears beforehand what is done, as
 * nothing can be said any more where memory runs out.
 */
const isWatched = process.env.QV_WATCHED === '1';

let last = 0;

function tell(message: object): void {
  if (isWatched && process.connected) process.send?.(message);
}

export const tellStarted = (): void => tell({ started: true });

/** Notes work that begins, and answers how to say that it is done. */
export function noteWork(what: string): () => void {
  last += 1;
  const id = last;
  tell({ begun: id, what });
  return () => tell({ ended: id });
}
