import { aHora, dosCifras, hourOfDay } from '../durations';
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

const numberOf = (word: string) =>
  /^\d/.test(word) ? Number(word) : NUMBERS.findIndex((names) => names.includes(word)) + 1;
const NUMBER = `\\d{1,2}|${NUMBERS.flat().join('|')}`;

/** Minutes that people add in words. */
const PARTS: Record<string, number> = {
  ' y media': 30,
  ' y cuarto': 15,
  ' y diez': 10,
  ' y veinte': 20,
  ' menos cuarto': -15,
  ' menos diez': -10,
  ' menos veinte': -20,
};
/** "Half past twelve", "at ten to four", but not "from ten to five". */
const PAST = new RegExp(
  `(?<![\\p{L}\\p{N}])(?:(?:a )?(half|quarter)|(?<=(?:at|by|before|around) )(five|ten|twenty)) (past|to) (${NUMBER})(?![\\p{L}\\p{N}:])`,
  'gu',
);
const MINUTES: Record<string, number> = { half: 30, quarter: 15, five: 5, ten: 10, twenty: 20 };

/** Noon and midnight, which is the end of a day. */
const before = (name: string) =>
  new RegExp(
    `(?<!\\p{L})(?:al?|a la|antes del?|antes de la|hasta (?:el|la)|para (?:el|la)|at|by|before|until|around) (?:${name})(?!\\p{L})`,
    'gu',
  );
const NOON = before('mediodia|noon|midday');
const MIDNIGHT = before('medianoche|midnight');

/** Stands for a day that was found: no number of it is an hour. */
const DAY = '§';

/** A number with whatever may tell that it is an hour. "A las 10 personas" and "by 10%" count something. */
const TIME = new RegExp(
  `(?<![\\p{L}\\p{N}:/.,-])(?:((?<!(?:de|desde) )las?|at|by|before|around|${DAY},?) )?` +
    `(${NUMBER})(?::([0-5]\\d)|(${Object.keys(PARTS).join('|')}))?` +
    `(?: ?(hs?|hrs|[ap]\\.? ?m)(?![\\p{L}\\p{N}]))?` +
    `(?![\\p{L}\\p{N}%:/-]|[.,]\\d| ?%| (?!\\p{L}+mos |nos |l[aeo]s )\\p{L}+s(?!\\p{L}))`,
  'gu',
);

const PART_OF_DAY = '(manana|morning|tarde|afternoon|evening|noche|night|madrugada)(?!\\p{L})';
/** "De la noche" behind an hour tells of it, and behind anything else of that. */
const OF_HOUR = new RegExp(`^[.]? (?:(?:de|por|a|en) la|in the|at) ${PART_OF_DAY}`, 'u');
const OF_ALL = new RegExp(
  `(?<!\\p{L})(?:(?:(?:a|por|en) la|in the|at|esta|this) |to(?=night))${PART_OF_DAY}`,
  'u',
);

/** Before it, an hour is one of the afternoon unless somebody says otherwise. */
const FIRST_OF_DAY = 7;
/** Before it, an hour "at night" is one after midnight. */
const FIRST_OF_NIGHT = 5;

/** By a clock of 24 hours, which goes on after midnight: nights belong to the day on which they begin. */
function hoursOf(hour: number, half: string, part: string): number {
  const isNight = /^n/.test(part);
  if (isNight && half !== 'p' && (hour === 12 || hour < FIRST_OF_NIGHT)) return 24 + (hour % 12);
  if (half) return hourOfDay(hour, half);
  // "Las 12 de la mañana" is noon, and "twelve in the morning" isn't.
  if (part === 'manana') return hour;
  if (/^m/.test(part)) return hour % 12;
  return part || hour < FIRST_OF_DAY ? hourOfDay(hour, 'p') : hour;
}

/** The hour that a text names, as HH:MM. `dates` are the days that were found in it. */
export function findHour(text: string, dates: readonly FoundDate[]): string | null {
  const whole = plegar(text);
  const folded = plegar(dates.reduce((rest, { text: day }) => rest.replace(day, DAY), text))
    .replace(MIDNIGHT, '24:00')
    .replace(NOON, '12:00 pm')
    .replace(PAST, (_, part, minutes, side, hour) => {
      const past = MINUTES[part ?? minutes] ?? 0;
      return side === 'past'
        ? `${numberOf(hour)}:${dosCifras(past)}`
        : `${numberOf(hour) - 1 || 12}:${60 - past}`;
    });
  for (const match of folded.matchAll(TIME)) {
    const [found, lead, number = '', minutes, part = '', unit = ''] = match;
    const isTold = minutes || unit.endsWith('m') || (lead?.startsWith(DAY) ? unit : lead);
    const hour = numberOf(number);
    if (!isTold || hour > 24) continue;
    const half = unit.endsWith('m') ? unit.charAt(0) : '';
    const partOfDay = (OF_HOUR.exec(folded.slice(match.index + found.length)) ??
      OF_ALL.exec(whole))?.[1];
    const isByClock = hour > 12 || number.startsWith('0');
    const hours = isByClock ? hour : hoursOf(hour, half, partOfDay ?? '');
    return aHora(hours * 60 + (Number(minutes) || PARTS[part] || 0));
  }
  return null;
}
