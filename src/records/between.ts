/** The number, or the limit that it passes. The lower one wins where there is no room between the two. */
export const between = (value: number, lowest: number, highest: number): number =>
  Math.max(lowest, Math.min(value, highest));
