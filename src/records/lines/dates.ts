import { addDays, daysBetween } from '../days';
import { dosCifras } from '../durations';
import { plegar } from '../search';
import type { FoundDate } from './types';

const MONTHS = [
  ['enero', 'january', 'jan', 'ene'],
  ['febrero', 'february', 'feb'],
  ['marzo', 'march', 'mar'],
  ['abril', 'april', 'apr', 'abr'],
  ['mayo', 'may'],
  ['junio', 'june', 'jun'],
  ['julio', 'july', 'jul'],
  ['agosto', 'august', 'aug', 'ago'],
  ['septiembre', 'setiembre', 'september', 'sep', 'sept'],
  ['octubre', 'october', 'oct'],
  ['noviembre', 'november', 'nov'],
  ['diciembre', 'december', 'dec', 'dic'],
];
/** These may end with a full stop. */
const SHORT_MONTHS = 'jan|feb|apr|jun|jul|aug|sept?|oct|nov|dec|ene|abr|ago|dic';
const WEEKDAYS = [
  ['domingo', 'sunday', 'sun'],
  ['lunes', 'monday', 'mon'],
  ['martes', 'tuesday', 'tues', 'tue'],
  ['miercoles', 'wednesday', 'weds', 'wed'],
  ['jueves', 'thursday', 'thurs', 'thur', 'thu'],
  ['viernes', 'friday', 'fri'],
  ['sabado', 'saturday', 'sat'],
];
const NUMBERS = [
  ['un', 'una', 'one', 'a', 'an'],
  ['dos', 'two'],
  ['tres', 'three'],
  ['cuatro', 'four'],
  ['cinco', 'five'],
  ['seis', 'six'],
  ['siete', 'seven'],
  ['ocho', 'eight'],
  ['nueve', 'nine'],
  ['diez', 'ten'],
  ['once', 'eleven'],
  ['doce', 'twelve'],
  ['trece', 'thirteen'],
  ['catorce', 'fourteen'],
  ['quince', 'fifteen'],
];

/** Days of a month as people say them, from the first on. */
const DAYS_SAID = [
  `primero dos tres cuatro cinco seis siete ocho nueve diez once doce trece catorce quince dieciseis diecisiete dieciocho
  diecinueve veinte veintiuno veintidos veintitres veinticuatro veinticinco veintiseis veintisiete veintiocho veintinueve
  treinta treinta.y.uno`,
  `first second third fourth fifth sixth seventh eighth ninth tenth eleventh twelfth thirteenth fourteenth fifteenth
  sixteenth seventeenth eighteenth nineteenth twentieth twenty.first twenty.second twenty.third twenty.fourth twenty.fifth
  twenty.sixth twenty.seventh twenty.eighth twenty.ninth thirtieth thirty.first`,
].map((days) => days.trim().split(/\s+/));
const [SPANISH_DAYS = [], ENGLISH_DAYS = []] = DAYS_SAID;
const saidFrom = (days: readonly string[], first: number) =>
  days
    .slice(first - 1)
    .reverse()
    .join('|');
const daySaid = (said = ''): number =>
  Number(said) ||
  Math.max(...DAYS_SAID.map((days) => days.indexOf(said.replace(/[^a-z]+/g, '.')))) + 1;

/** The day on which a text was written, from which "tomorrow" counts. In some workspaces 2/3 is the third of February. */
export interface Written {
  day: string;
  isMonthFirst: boolean;
}
/** Where nothing else is said, the day comes first. */
export type WrittenOn = string | Written;
export const writtenOn = (written: WrittenOn): Written =>
  typeof written === 'string' ? { day: written, isMonthFirst: false } : written;

const names = (lists: string[][]) => lists.flat().join('|');
/** "Martes 12 de abril" is one day. */
const WEEKDAY_BEFORE = `(?:(?:el )?(?:${names(WEEKDAYS)}),? (?:el )?)?`;
const indexIn = (lists: string[][], name: string) => lists.findIndex((list) => list.includes(name));

/** From the day that a text was written on to the day that it means. Null where there is no such day. */
type Reading = (words: string[], written: string, isMonthFirst: boolean) => string | null;

const AMOUNT = `(\\d{1,2}|${names(NUMBERS)}) (dia|semana|mes|day|week|month)(?:e?s)?`;

const NEXT_WEEK = '(?:(?:la )?(?:proxima semana|semana (?:que viene|proxima|entrante))|next week)';
const OF_NEXT_WEEK = ` (?:de |of )?${NEXT_WEEK}`;
const nextMonday = (written: string) => addDays(written, 8 - weekdayOf(written));
const inNextWeek: Reading = ([weekday = ''], written) =>
  addDays(nextMonday(written), (indexIn(WEEKDAYS, weekday) + 6) % 7);

const NEXT_MONTH = '(?:mes (?:que viene|proximo|entrante)|proximo mes|next month)';
const DAY_SAID = `\\d{1,2}|${saidFrom(SPANISH_DAYS, 1)}|${saidFrom(ENGLISH_DAYS, 1)}`;

/** Tried in this order at each place: the longer phrase before the one inside it. */
const phrases: [pattern: string, read: Reading][] = [
  [
    '(\\d{4})-(\\d{1,2})-(\\d{1,2})',
    ([year, month, day]) => dayOf(Number(year), Number(month), Number(day)),
  ],
  [
    `${WEEKDAY_BEFORE}(\\d{1,2})/(\\d{1,2})(?:/(\\d{4}|\\d{2}))?`,
    ([first, second, year], written, isMonthFirst) => {
      const [day, month] = dayAndMonth(Number(first), Number(second), isMonthFirst);
      return nearest(written, month, day, year);
    },
  ],
  [
    `${WEEKDAY_BEFORE}(\\d{1,2})(?:ro|o|st|nd|rd|th)?(?: de | of | )(${names(MONTHS)})(?: (?:de |del )?(\\d{4}))?`,
    ([day, month = '', year], written) =>
      nearest(written, indexIn(MONTHS, month) + 1, Number(day), year),
  ],
  [
    `${WEEKDAY_BEFORE}(${names(MONTHS)})(?:(?<=(?<!\\p{L})(?:${SHORT_MONTHS}))[.])? (\\d{1,2})(?:st|nd|rd|th)?(?:,? (\\d{4}))?`,
    ([month = '', day, year], written) =>
      nearest(written, indexIn(MONTHS, month) + 1, Number(day), year),
  ],
  [
    `${WEEKDAY_BEFORE}(?:the )?(${saidFrom(SPANISH_DAYS, 1)}|${saidFrom(ENGLISH_DAYS, 1)})(?: de | of )(${names(MONTHS)})`,
    ([day, month = ''], written) =>
      nearest(written, indexIn(MONTHS, month) + 1, daySaid(day), undefined),
  ],
  [
    // "You may first…"
    `(?!may)(${names(MONTHS)}) (?:the )?(${saidFrom(ENGLISH_DAYS, 1)})`,
    ([month = '', day], written) =>
      nearest(written, indexIn(MONTHS, month) + 1, daySaid(day), undefined),
  ],
  ['pasado manana|(?:the )?day after tomorrow', (_, written) => addDays(written, 2)],
  ['manana|tomorrow', (_, written) => addDays(written, 1)],
  ['anteayer|antes de ayer', (_, written) => addDays(written, -2)],
  ['ayer|yesterday', (_, written) => addDays(written, -1)],
  [
    `${AMOUNT} from (today|now|tomorrow|${names(WEEKDAYS)})`,
    ([count = '', unit = '', from = ''], written) => {
      const weekday = indexIn(WEEKDAYS, from);
      const ahead = weekday < 0 ? Number(from === 'tomorrow') : toWeekday(written, weekday, 1);
      return later(addDays(written, ahead), count, unit);
    },
  ],
  [
    `hoy|today|tonight|esta (?:tarde|noche)|this (?:morning|afternoon|evening)|(?:eod|cob|end of day|(?<=by |before )(?:the )?end of (?:the )?day)(?! (?:on )?(?:tomorrow|${names(WEEKDAYS)}))`,
    (_, written) => written,
  ],
  [
    `(?:en|dentro de|in) ${AMOUNT}`,
    ([count = '', unit = ''], written) => later(written, count, unit),
  ],
  [
    // Also the Monday of "lunes y martes de la semana que viene"
    `(?:el |on )?(${names(WEEKDAYS)})(?:${OF_NEXT_WEEK}|(?=(?:(?:,| y| o| al?| and| or| to) (?:el |on )?(?:${names(WEEKDAYS)})){1,6}${OF_NEXT_WEEK}))`,
    inNextWeek,
  ],
  [
    // "La semana que viene, el viernes no puedo" tells of this Friday.
    `${NEXT_WEEK}(?: |, (?=(?:el |on )?\\p{L}+(?:[,.;]|$)))(?:el |on )?(${names(WEEKDAYS)})`,
    inNextWeek,
  ],
  ['(?:the )?end of next week', (_, written) => addDays(nextMonday(written), 4)],
  [NEXT_WEEK, (_, written) => nextMonday(written)],
  [
    'esta semana|this week|eow|(?:the )?end of (?:the )?week',
    (_, written) => addDays(written, toWeekday(written, 5, 0)),
  ],
  [
    `(?:a |el |the )?(${DAY_SAID}|mediados|middle)(?:st|nd|rd|th)? (?:del|of) ${NEXT_MONTH}`,
    ([day], written) => inNextMonth(written, daySaid(day) || 15),
  ],
  [
    `(?:(?:a )?(?:fin|fines|final) del|(?:the )?end of) ${NEXT_MONTH}`,
    (_, written) => endOfMonth(inNextMonth(written, 1) ?? written),
  ],
  [`(?:el )?${NEXT_MONTH}`, (_, written) => inNextMonth(written, 1)],
  [
    '(?:a )?(?:fin|fines|final) de mes|(?:the )?end of (?:the )?month',
    (_, written) => endOfMonth(written),
  ],
  [
    `(?:el |on )?(${names(WEEKDAYS)}),? (?:the )?(\\d{1,2}|${saidFrom(SPANISH_DAYS, 1)}|${saidFrom(ENGLISH_DAYS, 1)})(?:st|nd|rd|th)?(?![:.]\\d| ?(?:hs?|hrs?|am|pm)\\b)`,
    ([weekday = '', day], written) => {
      const wanted = indexIn(WEEKDAYS, weekday);
      // "Lunes 8" is an hour where no Monday is the 8th. What is no hour may be in a later month.
      const months = daySaid(day) > 12 ? 12 : 1;
      const named = Array.from({ length: months }, (_, ahead) =>
        monthly(written, daySaid(day), ahead),
      );
      return (
        named.find((each) => each && weekdayOf(each) === wanted) ??
        addDays(written, toWeekday(written, wanted, 1))
      );
    },
  ],
  [
    `(last )?(?:el |este |este proximo |proximo |on |this |next ){0,3}(${names(WEEKDAYS)})( pasado)?(?: que viene| proximo)?`,
    ([last, weekday = '', past], written) => {
      const wanted = indexIn(WEEKDAYS, weekday);
      return last || past
        ? addDays(written, toWeekday(written, wanted, 0) - 7)
        : addDays(written, toWeekday(written, wanted, 1));
    },
  ],
  [
    'el (\\d{1,2})(?= (?:a las|a la|por|de este mes|sin falta|[a-z]+[aei]r(?:me|l[aeo]s?|se)?\\b)|[,.;:)]|$)',
    ([day], written) => monthly(written, Number(day)),
  ],
  [
    `(?:antes del|el|para el) (${saidFrom(SPANISH_DAYS, 11)})(?= (?:a las|a la|por la|de este mes|sin falta)|[,.;:)]|$)`,
    ([day], written) => monthly(written, daySaid(day)),
  ],
  [
    `(?:by|before|until|on) the (${saidFrom(ENGLISH_DAYS, 10)})(?! (?:of (?:${names(MONTHS)})|floor|street|avenue|page|time|day|try|attempt|slide)\\b)`,
    ([day], written) => monthly(written, daySaid(day)),
  ],
  [
    `(?:antes del|(?:by|before|until|on) the) (\\d{1,2})(?:st|nd|rd|th)?(?! (?:(?:de |of )?(?:${names(MONTHS)})|floor|street|avenue|page|time)\\b|[:%])`,
    ([day], written) => monthly(written, Number(day)),
  ],
  [
    'the (\\d{1,2})(?:st|nd|rd|th)(?=[.,;:)!]|$)',
    ([day], written) => monthly(written, Number(day)),
  ],
];

const ANY = new RegExp(
  `(?<![\\p{L}\\p{N}/-])(?:${phrases.map(([pattern]) => `(${unnamed(pattern)})`).join('|')})(?![\\p{L}\\p{N}]|/\\d)`,
  'gu',
);
const readers = phrases.map(([pattern, read]) => ({
  exact: new RegExp(`^(?:${pattern})`, 'u'),
  read,
}));

/** Morning, and "in the morning": no day. */
const MORNING = /(?:\b(?:la|esta|cada|media|de|una)|por la) $/;

/** "3/4" of an inch, a ratio or a number of hours, unless the words around it tell a day: "entregar el 3/4". */
const FRACTION = /^(?:[1-7]\/[2-8]|24\/7|7\/24)$/;
const SPANISH_BEFORE_DAY =
  'el|del|al|hasta|para|desde|dia|fecha|turno|cita|reunion|entrega|vence|vencimiento';
const BEFORE_DAY = new RegExp(
  `(?:^|[^\\p{L}\\p{N}])(?:${SPANISH_BEFORE_DAY}|on|by|due|before|until|since|from|deadline|meeting):? $`,
  'u',
);
const AFTER_DAY = /^(?:\s*[:—–]| (?:a las?|at|por la) )/u;
const MEASURED =
  /^ ?(?:"|''|”|(?:kilos?|kgs?|grs?|gramos|lit(?:ro|er)s?|lts?|l|cm|mm|mts?|metros?|pulgadas?|horas?|tazas?|cuchara\p{L}*|inch(?:es)?|cups?|lbs?|pounds?|oz|teaspoons?|tablespoons?|(?:de|of) (?!\d))(?!\p{L}))/u;
/** "3/16 drill bits", but not "dentist 3/16" and "3/16 at nine". */
const SIXTEENTHS = /^(?:[13579]|11)\/16$/;
const OF_THINGS =
  /^ (?!(?:a|at|with|con|to|for|and|y|in|from|by|or|o|on|de|para|en)(?!\p{L}))\p{L}/u;
/** "Page 3/20", "paso 2/15". */
const COUNTED =
  /(?:^|[^\p{L}])(?:pages?|pag(?:ina)?s?|pp?|steps?|pasos?|part[es]?|slides?|laminas?|chapters?|capitulos?|episod\p{L}+|lessons?|clases?|units?|questions?|preguntas?|levels?|nivel|scored?|nota|got)[.:]? $/u;

function isFraction(phrase: string, before: string, after: string): boolean {
  if (!/^\d+\/\d+$/.test(phrase)) return false;
  if (COUNTED.test(before)) return true;
  if (SIXTEENTHS.test(phrase))
    return /\S/.test(before) && !BEFORE_DAY.test(before) && OF_THINGS.test(after);
  const [top = 0, bottom = 0] = phrase.split('/').map(Number);
  if (!FRACTION.test(phrase) || (top > bottom && phrase !== '24/7')) return false;
  const isDay = BEFORE_DAY.test(before) || AFTER_DAY.test(after);
  return /\d $/.test(before) || MEASURED.test(after) || !isDay;
}

/** Above 12 it is the day, whichever comes first. */
export const dayAndMonth = (first: number, second: number, isMonthFirst: boolean) =>
  second > 12 || (isMonthFirst && first <= 12)
    ? ([second, first] as const)
    : ([first, second] as const);

/** Behind Spanish words the day comes first everywhere. */
const IN_SPANISH = new RegExp(
  `(?:^|[^\\p{L}\\p{N}])(?:${SPANISH_BEFORE_DAY}|${WEEKDAYS.map(([name]) => name).join('|')}):? $`,
  'u',
);

/** "Sat with Bob", "the sun", "corn on the cob": these are days with a capital, and behind or before what tells of one. */
const ALSO_WORD = /(?:^|\s)(?:mon|wed|sat|sun|cob)$/u;
function isOnlyWord(written: string, before: string, after: string): boolean {
  if (!ALSO_WORD.test(plegar(written))) return false;
  if (
    /(?:^|\s)(?:on|by|next|this|last|until|before) $/.test(before) ||
    /^(?:on|this|next|last) /i.test(written)
  )
    return false;
  if (/^cob$/i.test(written)) return written !== 'COB';
  const isMarked = /^(?: ?\d| at |,|:)/.test(after);
  return !isMarked && !(/^\p{Lu}/u.test(written) && /\S/.test(before));
}

/** The days that a text names, by the day that it was written on. */
export function findDates(text: string, written: WrittenOn): FoundDate[] {
  const { day: today, isMonthFirst } = writtenOn(written);
  const folded = plegar(text);
  const found: FoundDate[] = [];
  for (const match of folded.matchAll(ANY)) {
    const [phrase] = match;
    const before = folded.slice(Math.max(0, match.index - 15), match.index);
    if (phrase === 'manana' && MORNING.test(before)) continue;
    const end = match.index + phrase.length;
    const after = folded.slice(end, end + 15);
    if (isFraction(phrase, before, after)) continue;
    if (isOnlyWord(text.slice(match.index, end), before, after)) continue;
    const kind = match.slice(1).findIndex((group) => group !== undefined);
    const reader = readers[kind];
    const words = reader?.exact.exec(folded.slice(match.index))?.slice(1) ?? [];
    const isSpanish = IN_SPANISH.test(before + phrase.slice(0, phrase.search(/\d|$/)));
    const day = reader?.read(words, today, isMonthFirst && !isSpanish);
    if (!day) continue;
    const [year, month, date] = day.split('-');
    found.push({
      text: text.slice(match.index, end),
      normalized: `${date}/${month}/${year}`,
      temporality: day < today ? 'pasado' : day === today ? 'presente' : 'futuro',
    });
  }
  return found;
}

const ONLY_WEEKDAY = new RegExp(`^(?:el |este |on |this )*(?:${names(WEEKDAYS)})$`, 'u');

/**
 * Whether a day is still to come where the sentence may tell of the past, too: "el lunes" is one of the same week, or
 * at most three days away.
 */
export function liesAhead(
  { text, normalized, temporality }: FoundDate,
  written: WrittenOn,
): boolean {
  const { day } = writtenOn(written);
  if (temporality !== 'futuro' || !ONLY_WEEKDAY.test(plegar(text))) return temporality === 'futuro';
  const ahead = daysBetween(day, diaDeDMA(normalized) ?? day) ?? 0;
  return ahead <= 3 || ahead <= 7 - (weekdayOf(day) || 7);
}

/** Day/month/year as found dates have it, as a day of the calendar; null for anything else. */
export function diaDeDMA(text: string | null | undefined): string | null {
  const [, day, month, year] = /^(\d{2})\/(\d{2})\/(\d{4})$/.exec(text ?? '') ?? [];
  return year ? `${year}-${month}-${day}` : null;
}

/** Groups that remember nothing, so that one group stands for each phrase. */
function unnamed(pattern: string): string {
  return pattern.replace(/\((?!\?)/g, '(?:');
}

function dayOf(year: number, month: number, day: number): string | null {
  const date = new Date(Date.UTC(year, month - 1, day));
  if (date.getUTCDate() !== day || day < 1 || year < 1900) return null;
  return `${date.getUTCFullYear()}-${dosCifras(date.getUTCMonth() + 1)}-${dosCifras(day)}`;
}

/** A day without a year is the nearest one: in January, "20/12" lies behind. */
function nearest(
  written: string,
  month: number,
  day: number,
  year: string | undefined,
): string | null {
  if (month < 1 || month > 12) return null;
  if (year) return dayOf(year.length === 2 ? 2000 + Number(year) : Number(year), month, day);
  const thisYear = Number(written.slice(0, 4));
  const distance = (day: string) => Math.abs(daysBetween(written, day) ?? Infinity);
  return (
    [thisYear, thisYear + 1, thisYear - 1]
      .map((each) => dayOf(each, month, day))
      .filter((each) => each !== null)
      .sort((a, b) => distance(a) - distance(b))[0] ?? null
  );
}

function inNextMonth(written: string, date: number): string | null {
  const [year = 0, month = 0] = written.split('-').map(Number);
  return dayOf(year, month + 1, date);
}

/** The next day with this number, or one so many months later. */
function monthly(written: string, date: number, ahead = 0): string | null {
  const [year = 0, month = 0] = written.split('-').map(Number);
  const here = dayOf(year, month, date);
  const isPast = !here || here < written;
  return dayOf(year, month + ahead + Number(isPast), date);
}

const weekdayOf = (day: string) => new Date(`${day}T00:00:00Z`).getUTCDay();

const endOfMonth = (day: string) =>
  addDays(`${addDays(`${day.slice(0, 7)}-28`, 4).slice(0, 7)}-01`, -1);

/** Days until a weekday comes, at least so many. */
const toWeekday = (from: string, weekday: number, least: number) =>
  ((weekday - weekdayOf(from) - least + 14) % 7) + least;

/** So many days, weeks or months after a day. */
function later(day: string, count: string, unit: string): string {
  const number = Number(count) || indexIn(NUMBERS, count) + 1;
  if (!/^m/.test(unit)) return addDays(day, number * (/^(?:sem|week)/.test(unit) ? 7 : 1));
  const [year = 0, month = 0, date = 0] = day.split('-').map(Number);
  const at = (each: number) => dayOf(year, month + number, each);
  return at(date) ?? at(30) ?? at(29) ?? at(28) ?? day;
}
