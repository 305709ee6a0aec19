/** What the server has in the end, and why it isn't the last wish where it refused that. */
export interface Settled<Value> {
  saved: Value;
  error?: unknown;
}

/**
 * For values that people change faster than they can be saved. For each key one request runs at a
 * time, and after it the last wish. Answers null to those whose wish an earlier call sees to.
 */
export function lastWishes<Value>() {
  const underWay = new Map<string, { wanted: Value }>();
  return async function settle(
    key: string,
    { from, to, save }: { from: Value; to: Value; save: (value: Value) => Promise<unknown> },
  ): Promise<Settled<Value> | null> {
    const earlier = underWay.get(key);
    if (earlier) {
      earlier.wanted = to;
      return null;
    }
    const wish = { wanted: to };
    underWay.set(key, wish);
    let saved = from;
    try {
      while (saved !== wish.wanted) {
        const next = wish.wanted;
        await save(next);
        saved = next;
      }
      return { saved };
    } catch (error) {
      return { saved, error };
    } finally {
      underWay.delete(key);
    }
  };
}
