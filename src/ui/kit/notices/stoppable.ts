/** What is about to happen, the newest last. */
const underWay: (() => void)[] = [];

/** Ctrl+Z stops it, before it takes back what has happened. Returns what is called once that is too late. */
export function stoppable(stop: () => void): () => void {
  underWay.push(stop);
  return () => {
    const at = underWay.indexOf(stop);
    if (at >= 0) underWay.splice(at, 1);
  };
}

/** False where nothing is about to happen. */
export function stopNewest(): boolean {
  const stop = underWay.pop();
  stop?.();
  return stop !== undefined;
}
