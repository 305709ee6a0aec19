/** Whoever asks so often will ask again. */
const OFTEN = 5;
/** Each connection keeps its own plans, of some 130 kB. */
const MOST = 150;
/** Texts that came a few times so far. */
const MOST_COUNTED = 1000;

/**
 * To find out how a query is best answered takes PostgreSQL longer than most answers. A query with a name is planned
 * once on each connection.
 */
export interface Names {
  /** None for what comes rarely. */
  of(text: string): string | undefined;
  /** From now on all of them have other names, and so are planned anew. */
  forget(): void;
}

export function createNames(): Names {
  const names = new Map<string, string>();
  const counts = new Map<string, number>();
  let last = 0;
  return {
    of(text) {
      const known = names.get(text);
      if (known || names.size === MOST) return known;
      const count = (counts.get(text) ?? 0) + 1;
      if (counts.size === MOST_COUNTED) counts.clear();
      counts.set(text, count);
      if (count < OFTEN) return undefined;
      counts.delete(text);
      last += 1;
      const name = `q${last}`;
      names.set(text, name);
      return name;
    },
    forget: () => names.clear(),
  };
}

/** Whether a newer version of the server has changed the columns that a plan answers with. */
export const isOutdated = (error: unknown): boolean =>
  error instanceof Error && error.message === 'cached plan must not change result type';
