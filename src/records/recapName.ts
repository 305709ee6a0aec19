import { type Meeting, timeOfRecap } from './meeting';

const LONGEST = 90;

/** A recap that nobody named has none, or the date and hour at which it was recorded. */
const hasOwnName = (name: string | undefined) =>
  Boolean(name?.trim()) &&
  !/^\d{1,2}\/\d{1,2}\/\d{2,4}(?:\P{L}|[ap]\.?\s?m\b)*$/iu.test(name?.trim() ?? '');

/**
 * What a recap is called after its summary, with its day and hour by the clocks of a zone; null where it has a
 * name already, or the summary gives none.
 */
export function automaticName(
  recap: Pick<Meeting, 'name' | 'date' | 'created_at'>,
  summary: string,
  timeZone: string,
): string | null {
  const title = hasOwnName(recap.name) ? '' : titleOf(summary);
  if (!title) return null;
  const moment = timeOfRecap(recap);
  return Number.isNaN(moment)
    ? title
    : `${title} @ ${momentIn(timeZone).format(moment || Date.now())}`;
}

const momentIn = (timeZone: string) =>
  new Intl.DateTimeFormat('es-AR', {
    timeZone,
    year: 'numeric',
    month: '2-digit',
    day: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
  });

function titleOf(summary: string): string {
  const heading = /^[ \t]*#{1,6}[ \t]+(\S.*)$/m.exec(summary)?.[1];
  const first = heading ?? summary.split('\n').find((line) => line.trim()) ?? '';
  const title = first
    .replace(/[#*_`[\]]/g, '')
    .replace(/\s+/g, ' ')
    .trim();
  if (title.length <= LONGEST) return title;
  return `${title.slice(0, LONGEST).replace(/\s+\S*$/, '')}…`;
}
