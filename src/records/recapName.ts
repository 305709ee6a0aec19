import { type Meeting, timeOfRecap } from './meeting';
import { plegar } from './search';
import { wholeWords } from './wholeWords';

const LONGEST = 90;

/** A recap that nobody named has none, or the date and hour at which it was recorded: "2/1/2027 9:30", "Jan 2, 2027 09:30". */
const hasOwnName = (name: string | undefined) =>
  Boolean(name?.trim()) &&
  !/^(?:\d{1,2}\/\d{1,2}\/|(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec) \d{1,2}, )\d{2,4}(?:\P{L}|[ap]\.?\s?m\b)*$/iu.test(
    name?.trim() ?? '',
  );

/**
 * What a recap is called after its summary, with its day and hour by the clocks of a zone; null where it has a
 * name already, or the summary gives none.
 */
export function automaticName(
  recap: Pick<Meeting, 'name' | 'date' | 'created_at'>,
  summary: string,
  timeZone: string,
  language: 'es' | 'en' = 'es',
): string | null {
  const title = hasOwnName(recap.name) ? '' : titleOf(summary);
  if (!title) return null;
  const moment = timeOfRecap(recap);
  return Number.isNaN(moment)
    ? title
    : `${title} @ ${momentIn(timeZone, language).format(moment || Date.now())}`;
}

const momentIn = (timeZone: string, language: 'es' | 'en') =>
  new Intl.DateTimeFormat(language === 'es' ? 'es-AR' : 'en-US', {
    timeZone,
    year: 'numeric',
    month: language === 'es' ? '2-digit' : 'short',
    day: language === 'es' ? '2-digit' : 'numeric',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
  });

function titleOf(summary: string): string {
  const heading = HEADING.exec(summary)?.[1];
  return asTitle(heading ?? summary.split('\n').find((line) => line.trim()) ?? '');
}

const HEADING = /^[ \t]*#{1,6}[ \t]+(\S.*)$\n*/m;

function asTitle(line: string): string {
  const title = line
    .replace(/[#*_`[\]]/g, '')
    .replace(/\s+/g, ' ')
    .trim();
  return wholeWords(title, LONGEST);
}

/** Whether a recap is called after this heading, with or without its day and hour. */
export function isNamedAfter(name: string, heading: string): boolean {
  const title = asTitle(heading);
  return title !== '' && plegar(`${name} @ `).startsWith(plegar(`${title} @ `));
}

/** The Markdown of a recap for where its name stands over it, which would say it twice. */
export function withoutName(name: string, markdown: string): string {
  const [whole = '', heading = ''] = HEADING.exec(markdown) ?? [];
  return isNamedAfter(name, heading) ? markdown.replace(whole, '') : markdown;
}
