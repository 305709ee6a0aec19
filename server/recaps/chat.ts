import { isoDay } from '../../src/records/days';

/** A line of a conversation that was copied out of a messenger. */
interface Message {
  sender: string | null;
  said: string;
  day: string | undefined;
}

/** "[10:33, 1/1/2027] ", "[1/1/27, 10:33:05] ", "1/1/27, 10:33 a. m. - ": browsers and phones each have their own. */
const HEAD =
  /^[\u200e\u200f]*(?:\[([^\]]{10,32})\]|(\d[\d/.,:\sapm-]{9,31}?) [-–])\s+(?:([^:\n]{1,60}):(?=\s|$))?\s*/iu;
const HOUR = /(?<!\d)\d{1,2}:\d{2}/;
const DATE = /(?<!\d)(\d{1,4})[/.-](\d{1,2})[/.-](\d{2,4})(?!\d)/;

/** Reads the lines of a conversation in their order; null where a line is none of a messenger. */
export function chatReader(text: string): (line: string) => Message | null {
  const isMonthFirst = saysMonthFirst(text);
  let last: Message | null = null;
  return (line) => {
    const [head = '', bracketed, plain, sender] = HEAD.exec(line) ?? [];
    const moment = bracketed ?? plain ?? '';
    const date = HOUR.test(moment) && DATE.exec(moment);
    // A message may have several lines.
    if (!date) return last && { ...last, said: line };
    // Without a sender it is the messenger that speaks: "Sofi creó el grupo".
    const said = sender ? line.slice(head.length) : '';
    last = { sender: sender ? nameOf(sender) : null, said, day: dayOf(date, isMonthFirst) };
    return last;
  };
}

/** "Sofi 🌸" */
const nameOf = (sender: string) =>
  sender.replace(/[^\p{L}\p{N}.)]+$|^[^\p{L}\p{N}+(]+/gu, '') || sender;

function dayOf([, a, b, c]: RegExpExecArray, isMonthFirst: boolean): string | undefined {
  const [first, second, third] = [Number(a), Number(b), Number(c)];
  const isYearFirst = first > 31;
  const year = isYearFirst ? first : third;
  const month = isYearFirst || !isMonthFirst ? second : first;
  const day = isYearFirst ? third : isMonthFirst ? second : first;
  const date = new Date(year < 100 ? 2000 + year : year, month - 1, day);
  return date.getMonth() === month - 1 ? isoDay(date) : undefined;
}

/** American phones write "1/31/27, 10:33 PM". */
function saysMonthFirst(text: string): boolean {
  const dates = text.split('\n').flatMap((line) => {
    const [, bracketed, plain] = HEAD.exec(line) ?? [];
    return [DATE.exec(bracketed ?? plain ?? '') ?? []];
  });
  if (dates.some(([, first]) => Number(first) > 12)) return false;
  return dates.some(([, , second]) => Number(second) > 12) || /\d [AP]M[\],\s]/.test(text);
}
