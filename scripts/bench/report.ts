/** What something took, and what it should take. */
export interface Figure {
  value: number;
  unit: string;
  /** The most that it should be. */
  goal?: number;
  /** The least that it should be. */
  least?: number;
  /** What else is good to know of it. */
  detail?: string;
}

const missed: string[] = [];
let section = '';

export function beginSection(name: string): void {
  section = name;
  console.log(`\n── ${name}`);
}

/** The other sections can still be measured. */
export function noteFailure(error: unknown): void {
  console.error(error);
  missed.push(`${section}: failed`);
}

/** A line, in which each part has its column. */
export function report(what: string, { value, unit, goal, least, detail = '' }: Figure): void {
  const isMissed = value > (goal ?? Infinity) || value < (least ?? -Infinity);
  if (isMissed) missed.push(`${section}: ${what.trim()}`);
  const limits = [
    ...(goal === undefined ? [] : [`goal ${shown(goal)}`]),
    ...(least === undefined ? [] : [`at least ${shown(least)}`]),
  ];
  const columns = [
    what.padEnd(45),
    `${shown(value).padStart(6)} ${unit}`.padEnd(33),
    limits.join(', ').padEnd(13),
    (isMissed ? 'missed' : '').padEnd(6),
    detail,
  ];
  console.log(columns.join(' ').trimEnd());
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
