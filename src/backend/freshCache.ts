/** Answers that count as fresh for a while. Who asks at the same time shares one request. */
export interface FreshCache<Value> {
  read(key: string, load: () => Promise<Value>): Promise<Value>;
  /** What is under way still answers those who wait for it, but isn't kept. */
  forget(keyStart: string): void;
}

export function freshCache<Value>(freshMs: number): FreshCache<Value> {
  const kept = new Map<string, { since: number; value: Value }>();
  const underWay = new Map<string, Promise<Value>>();

  async function loadOnce(key: string, load: () => Promise<Value>): Promise<Value> {
    const loading = load();
    underWay.set(key, loading);
    const isWanted = () => underWay.get(key) === loading;
    try {
      const value = await loading;
      if (isWanted()) kept.set(key, { since: Date.now(), value });
      return value;
    } finally {
      if (isWanted()) underWay.delete(key);
    }
  }

  return {
    async read(key, load) {
      const known = kept.get(key);
      if (known && Date.now() - known.since < freshMs) return known.value;
      return underWay.get(key) ?? loadOnce(key, load);
    },
    forget(keyStart) {
      for (const map of [kept, underWay]) {
        for (const key of map.keys()) if (key.startsWith(keyStart)) map.delete(key);
      }
    },
  };
}
