/** A line may begin with its time: "[2:05] Ana: hola". */
const TIME = String.raw`(?:\[\d+:\d{2}\] )?`;

const linesOf = (label: string) =>
  new RegExp(`^(${TIME})${label.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}:`, 'gm');

/** Whether somebody speaks under that name. */
export const isLabelled = (text: string, label: string): boolean => linesOf(label).test(text);

/** Writes another name wherever somebody speaks under one. */
export function relabel(text: string, from: string, to: string): string {
  if (!from.trim() || from === to) return text;
  return text.replace(linesOf(from), (_, time) => `${time}${to}:`);
}

const LABELLED = /^\[\d+:\d{2}\] ([^:]{1,60}): (.*)$/;

/** Joins what one person said in a row. */
export function mergeSameSpeakerLines(text: string): string {
  const lines: string[] = [];
  let last: string | undefined;
  for (const line of text.split('\n')) {
    const [, label, words] = LABELLED.exec(line) ?? [];
    if (label !== undefined && label === last) lines.push(`${lines.pop()?.trimEnd()} ${words}`);
    else lines.push(line);
    last = label;
  }
  return lines.join('\n');
}

interface SpokenLine {
  time: string | null;
  label: string | null;
  text: string;
}

/** A transcript with speakers, line by line. */
export const spokenLines = (text: string): SpokenLine[] =>
  text
    .split('\n')
    .filter((line) => line.trim())
    .map((line) => {
      const [, time = null, rest = line] = /^\[(\d+:\d{2})\]\s+(.*)$/.exec(line) ?? [];
      const [, label = null, words = rest] = (time && /^([^:]+):\s*(.*)$/.exec(rest)) || [];
      return { time, label, text: words };
    });
