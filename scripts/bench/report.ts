/** What something took, and what it should take. */
export interface Figure {
  value: number;
  unit: string;
  /** The most that it should be. */
  goal?: number;
  /** The least that it should be. */
  least?: number;
}

const missed: string[] = [];

export function report(what: string, { value, unit, goal, least }: Figure): void {
  const isMissed = value > (goal ?? Infinity) || value < (least ?? -Infinity);
  if (isMissed) missed.push(what);
  const wanted = goal === undefined ? least && `at least ${shown(least)}` : shown(goal);
  const beside = wanted ? `goal ${wanted}${isMissed ? ', missed' : ''}` : '';
  console.log(`${what.padEnd(46)} ${`${shown(value)} ${unit}`.padEnd(34)} ${beside}`.trimEnd());
}

/** Three digits tell enough. */
const shown = (value: number) =>
  value >= 100 ? Math.round(value).toString() : Number(value.toPrecision(3)).toString();

export const missedGoals = (): readonly string[] => missed;

export const middleOf = (numbers: number[]): number => at(numbers, 0.5);

/** What so large a part of them keeps within. */
export function at(numbers: number[], part: number): number {
  const sorted = [...numbers].sort((a, b) => a - b);
  return sorted[Math.floor(sorted.length * part)] ?? 0;
}
