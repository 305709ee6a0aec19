import { dosCifras } from '../durations';
import { plegar } from '../search';
import type { FoundDate } from './types';

const NUMBERS = [
  'una|one',
  'dos|two',
  'tres|three',
  'cuatro|four',
  'cinco|five',
  'seis|six',
  'siete|seven',
  'ocho|eight',
  'nueve|nine',
  'diez|ten',
  'once|eleven',
  'doce|twelve',
].map((names) => names.split('|'));

/** Minutes that people add in words. */
const PARTS: Record<string, number> = {
  ' y media': 30,
  ' y cuarto': 15,
  ' menos cuarto': -15,
};

/** Stands for a day that was found: no number of it is an hour. */
const DAY = '§';

/** A number with whatever may tell that it is an hour. "A las 10 personas" and "by 10%" count something. */
const TIME = new RegExp(
  `(?<![\\p{L}\\p{N}:/.,-])(?:((?<!(?:de|desde) )las?|at|by|before|around|${DAY},?) )?` +
    `(\\d{1,2}|${NUMBERS.flat().join('|')})(?::([0-5]\\d)|(${Object.keys(PARTS).join('|')}))?` +
    `(?: ?(hs?|hrs|[ap]\\.? ?m)(?![\\p{L}\\p{N}]))?` +
    `(?![\\p{L}\\p{N}%:/-]|[.,]\\d| ?%| (?!\\p{L}+mos |nos |l[aeo]s )\\p{L}+s(?!\\p{L}))`,
  'gu',
);

const LATE = /(?:la|esta) (?:tarde|noche)|(?:the|this) (?:afternoon|evening)|tonight|at night/u;
const EARLY = /(?:la|esta) manana|(?:the|this) morning/u;
/** Before it, an hour is one of the afternoon unless somebody says otherwise. */
const FIRST_OF_DAY = 7;

/** The hour that a text names, as HH:MM. `dates` are the days that were found in it. */
export function findHour(text: string, dates: readonly FoundDate[]): string | null {
  const folded = plegar(
    dates.reduce((rest, { text: day }) => rest.replace(day, DAY), text),
  ).replace(/(?:al|at) (?:mediodia|noon)/, '12:00');
  for (const [, lead, number = '', minutes, part = '', unit = ''] of folded.matchAll(TIME)) {
    const isTold = minutes || unit.endsWith('m') || (lead?.startsWith(DAY) ? unit : lead);
    const hour = /^\d/.test(number)
      ? Number(number)
      : NUMBERS.findIndex((names) => names.includes(number)) + 1;
    if (!isTold || hour > 23) continue;
    const half = unit.endsWith('m') ? unit[0] : LATE.test(folded) ? 'p' : EARLY.test(folded) && 'a';
    const isLate = half ? half === 'p' : !number.startsWith('0') && hour < FIRST_OF_DAY;
    const hours = half === 'a' ? hour % 12 : isLate && hour < 12 ? hour + 12 : hour;
    const at = hours * 60 + (Number(minutes) || PARTS[part] || 0);
    return `${dosCifras(Math.floor(at / 60))}:${dosCifras(at % 60)}`;
  }
  return null;
}
