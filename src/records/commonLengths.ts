/**
 * For each pair of places of two lists, how many items what follows them has in common. The value of
 * row r and column c is at `r * (columns + 1) + c`; both count from `start`.
 */
export function commonLengths(
  before: readonly string[],
  after: readonly string[],
  start = 0,
  rows = before.length,
  columns = after.length,
): Uint16Array {
  const width = columns + 1;
  const common = new Uint16Array((rows + 1) * width);
  for (let row = rows - 1; row >= 0; row--) {
    for (let column = columns - 1; column >= 0; column--) {
      const at = row * width + column;
      common[at] =
        before[start + row] === after[start + column]
          ? (common[at + width + 1] ?? 0) + 1
          : Math.max(common[at + width] ?? 0, common[at + 1] ?? 0);
    }
  }
  return common;
}
