import type { Settings } from '../settings';

/**
 * A text that is read whole, several that are shortened where a model can't take them all, or lines of which it then
 * gets the first.
 */
export type Material = string | readonly string[] | { lines: readonly string[] };
const isLines = (given: Material): given is { lines: readonly string[] } =>
  typeof given === 'object' && 'lines' in given;

/** Letters that a token stands for at least, in Spanish and English. */
const LETTERS = 3;
/** So much of its context a model has for what it reads; the rest is for its answer. */
const TO_READ = 2 / 3;
/** What small models still read whole: some 7,000 tokens. */
const MOST_AT_ONCE = 24_000;

/** Letters of a text that a model reads whole, beside its task and a few shorter texts. */
export const atOnce = ({ aiContext }: Pick<Settings, 'aiContext'>, most = MOST_AT_ONCE): number =>
  aiContext ? Math.min(most, Math.floor((aiContext * LETTERS) / 3)) : most;

/** Texts with so many letters together at most: the long ones are cut, all at the same length. */
export function sharing(texts: readonly string[], most: number): string[] {
  let rest = Math.max(0, most);
  let each = rest;
  const byLength = texts.map((text) => text.length).sort((a, b) => a - b);
  for (const [index, length] of byLength.entries()) {
    each = Math.floor(rest / (byLength.length - index));
    if (length > each) break;
    rest -= length;
    each = length;
  }
  return texts.map((text) => text.slice(0, each));
}

const BETWEEN = '\n\n';

/** The material as the model of this server can take it. One whose context nobody has told reads all of it. */
export function fitting(
  { aiContext }: Pick<Settings, 'aiContext'>,
  task: string,
  material: Record<string, Material>,
): [what: string, text: string][] {
  const entries = Object.entries(material);
  const textOf = (given: Material) =>
    isLines(given) ? given.lines.join('\n') : [given].flat().join(BETWEEN);
  if (!aiContext) return entries.map(([what, given]) => [what, textOf(given)]);
  const isWhole = (given: Material) => typeof given === 'string';
  const taken = [task, ...entries.map(([, given]) => (isWhole(given) ? textOf(given) : ''))].join(
    '',
  );
  const room = Math.max(0, aiContext * LETTERS * TO_READ - taken.length);
  const shares = sharing(
    entries.map(([, given]) => (isWhole(given) ? '' : textOf(given))),
    room,
  );
  return entries.map(([what, given], index) => {
    if (isWhole(given)) return [what, textOf(given)];
    const share = shares[index]?.length ?? 0;
    if (isLines(given)) return [what, firstLines(given.lines, share)];
    const texts = [given].flat();
    return [what, textOf(sharing(texts, share - BETWEEN.length * (texts.length - 1)))];
  });
}

function firstLines(lines: readonly string[], most: number): string {
  const text = lines.join('\n');
  return text.length <= most ? text : text.slice(0, Math.max(0, text.lastIndexOf('\n', most)));
}
