export type Three<Line> = [mine: readonly Line[], base: readonly Line[], theirs: readonly Line[]];

/** So many lines are looked through in a moment. */
const FEW_LINES = 1000;
/** To look for what became of more takes longer than anybody waits. */
const MOST_LINES = 10_000;
/** Lines around those that changed, among which some may have moved. */
const AROUND = 50;

/**
 * Unites two versions of a text, of a long one only where they differ. Of very many changed lines it is only asked
 * whether they are there: what both wrote stays, one below the other. Lines of one name are the same.
 */
export function mergeChanged<Line>(
  versions: Three<Line>,
  nameOf: (line: Line) => string,
  merge: (changed: Three<Line>) => readonly Line[],
): readonly Line[] {
  if (versions.every(({ length }) => length <= FEW_LINES)) return merge(versions);
  const shortest = Math.min(...versions.map(({ length }) => length));
  const isSame = (back: boolean, by: number) => {
    const [own, ...others] = versions.map((lines) =>
      nameOf(lines[back ? lines.length - 1 - by : by] as Line),
    );
    return others.every((name) => name === own);
  };
  let start = 0;
  while (start < shortest && isSame(false, start)) start += 1;
  let end = 0;
  while (end < shortest - start && isSame(true, end)) end += 1;
  start = Math.max(0, start - AROUND);
  end = Math.max(0, end - AROUND);

  const [mine, base, theirs] = versions;
  const changedIn = (lines: readonly Line[]) => lines.slice(start, lines.length - end);
  const changed: Three<Line> = [changedIn(mine), changedIn(base), changedIn(theirs)];
  const isLong = changed.some(({ length }) => length > MOST_LINES);
  return [
    ...mine.slice(0, start),
    ...(isLong ? withBoth(changed, nameOf) : merge(changed)),
    ...mine.slice(mine.length - end),
  ];
}

/** Without what one of them took out. */
function withBoth<Line>([mine, base, theirs]: Three<Line>, nameOf: (line: Line) => string): Line[] {
  const [own, before, other] = [mine, base, theirs].map((lines) => new Set(lines.map(nameOf)));
  const isKept = (line: Line) => !before?.has(nameOf(line)) || own?.has(nameOf(line));
  const isAdded = (line: Line) => !before?.has(nameOf(line)) && !other?.has(nameOf(line));
  return [...theirs.filter(isKept), ...mine.filter(isAdded)];
}
