/** Where two texts differ: `removed` signs of the old one at `at` became `inserted`. */
export interface TextChange {
  at: number;
  removed: number;
  inserted: string;
}

/** The one stretch in which a text changed. It never begins or ends inside a sign of two halves. */
export function changeOfText(before: string, after: string): TextChange {
  const shorter = Math.min(before.length, after.length);
  let at = 0;
  while (at < shorter && before[at] === after[at]) at++;
  if (isHigh(before, at - 1)) at--;
  let end = 0;
  while (end < shorter - at && before.at(-1 - end) === after.at(-1 - end)) end++;
  if (end > 0 && isLow(before, before.length - end)) end--;
  return {
    at,
    removed: before.length - at - end,
    inserted: after.slice(at, after.length - end),
  };
}

const isHigh = (text: string, index: number) => /[\ud800-\udbff]/.test(text[index] ?? '');
const isLow = (text: string, index: number) => /[\udc00-\udfff]/.test(text[index] ?? '');

/** Where a place of a text is found in what the text has become. */
export function samePlace(before: string, now: string, place: number): number {
  if (now.startsWith(before.slice(0, place))) return place;
  if (now.endsWith(before.slice(place))) return now.length - before.length + place;
  return Math.min(place, now.length);
}
