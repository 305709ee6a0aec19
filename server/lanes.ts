export type Lanes = <Result>(owner: string, work: () => Promise<Result>) => Promise<Result>;

/**
 * Room for work that takes long of what all share: so many pieces at a time, and one of each owner. The others wait,
 * in the order in which they came.
 */
export function lanes(most: number): Lanes {
  const waiting: { owner: string; begin: () => void }[] = [];
  const underWay = new Set<string>();
  const goOn = () => {
    while (underWay.size < most) {
      const next = waiting.findIndex(({ owner }) => !underWay.has(owner));
      const [piece] = next < 0 ? [] : waiting.splice(next, 1);
      if (!piece) return;
      underWay.add(piece.owner);
      piece.begin();
    }
  };
  return async (owner, work) => {
    await new Promise<void>((begin) => {
      waiting.push({ owner, begin });
      goOn();
    });
    try {
      return await work();
    } finally {
      underWay.delete(owner);
      goOn();
    }
  };
}
