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
const WEEKDAYS = [
  ['domingo', 'sunday'],
  ['lunes', 'monday'],
  ['martes', 'tuesday'],
  ['miercoles', 'wednesday'],
  ['jueves', 'thursday'],
  ['viernes', 'friday'],
  ['sabado', 'saturday'],
];
const NUMBERS = ['un', 'una', 'dos', 'tres', 'cuatro', 'cinco', 'seis', 'siete', 'ocho'];

const names = (lists: string[][]) => lists.flat().join('|');
/** "Martes 12 de abril" is one day. */
const WEEKDAY_BEFORE = `(?:(?:el )?(?:${names(WEEKDAYS)}),? (?:el )?)?`;
const indexIn = (lists: string[][], name: string) => lists.findIndex((list) => list.includes(name));

/** From the day that a text was written on to the day that it means. Null where there is no such day. */
type Reading = (words: string[], written: string) => string | null;

/** Tried in this order at each place: the longer phrase before the one inside it. */
const phrases: [pattern: string, read: Reading][] = [
  [
    '(\\d{4})-(\\d{1,2})-(\\d{1,2})',
    ([year, month, day]) => dayOf(Number(year), Number(month), Number(day)),
  ],
  [
    `${WEEKDAY_BEFORE}(\\d{1,2})/(\\d{1,2})(?:/(\\d{4}|\\d{2}))?`,
    ([day, month, year], written) => nearest(written, Number(month), Number(day), year),
  ],
  [
    `${WEEKDAY_BEFORE}(\\d{1,2})(?:ro|o|st|nd|rd|th)?(?: de | of | )(${names(MONTHS)})(?: (?:de |del )?(\\d{4}))?`,
    ([day, month = '', year], written) =>
      nearest(written, indexIn(MONTHS, month) + 1, Number(day), year),
  ],
  [
    `${WEEKDAY_BEFORE}(${names(MONTHS)}) (\\d{1,2})(?:st|nd|rd|th)?(?:,? (\\d{4}))?`,
    ([month = '', day, year], written) =>
      nearest(written, indexIn(MONTHS, month) + 1, Number(day), year),
  ],
  ['pasado manana|(?:the )?day after tomorrow', (_, written) => addDays(written, 2)],
  ['manana|tomorrow', (_, written) => addDays(written, 1)],
  ['anteayer|antes de ayer', (_, written) => addDays(written, -2)],
  ['ayer|yesterday', (_, written) => addDays(written, -1)],
  ['hoy|today|tonight|esta noche', (_, written) => written],
  [
    `(?:en|dentro de|in) (\\d{1,2}|${NUMBERS.join('|')}|a|an|one|two|three) (dia|semana|day|week)s?`,
    ([count = '', unit], written) => {
      const days = /^(semana|week)$/.test(unit ?? '') ? 7 : 1;
      return addDays(written, (Number(count) || wordNumber(count)) * days);
    },
  ],
  [
    '(?:la )?(?:proxima semana|semana (?:que viene|proxima|entrante))|next week',
    (_, written) => addDays(written, 8 - (weekdayOf(written) || 0)),
  ],
  ['(?:esta semana|this week)', (_, written) => addDays(written, toWeekday(written, 5, 0))],
  [
    '(?:a )?(?:fin|fines|final) de mes|(?:the )?end of (?:the )?month',
    (_, written) => addDays(`${addDays(`${written.slice(0, 7)}-28`, 4).slice(0, 7)}-01`, -1),
  ],
  [
    `(?:el )?(${names(WEEKDAYS)}) (\\d{1,2})(?![:.]\\d| ?(?:hs?|hrs?|am|pm)\\b)`,
    ([weekday = '', day], written) => {
      const wanted = indexIn(WEEKDAYS, weekday);
      const named = monthly(written, Number(day));
      // "Lunes 8" is an hour where no Monday is the 8th.
      return named && weekdayOf(named) === wanted
        ? named
        : addDays(written, toWeekday(written, wanted, 1));
    },
  ],
  [
    `(?:el |este |este proximo |proximo |on |this |next ){0,3}(${names(WEEKDAYS)})( pasado)?(?: que viene| proximo)?`,
    ([weekday = '', past], written) => {
      const wanted = indexIn(WEEKDAYS, weekday);
      return past
        ? addDays(written, toWeekday(written, wanted, 0) - 7)
        : addDays(written, toWeekday(written, wanted, 1));
    },
  ],
  [
    'el (\\d{1,2})(?= (?:a las|a la|por|de este mes|sin falta|[a-z]+[aei]r(?:me|l[aeo]s?|se)?\\b)|[,.;:)]|$)',
    ([day], written) => monthly(written, Number(day)),
  ],
  [
    `(?:antes del|(?:by|before|until|on) the) (\\d{1,2})(?:st|nd|rd|th)?(?! (?:(?:de |of )?(?:${names(MONTHS)})|floor|street|avenue|page|time)\\b|[:%])`,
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
const FRACTION = /^(?:[1-7]\/[2-8]|24\/7)$/;
const BEFORE_DAY =
  /(?:^|[^\p{L}\p{N}])(?:el|del|al|hasta|para|desde|dia|fecha|turno|cita|reunion|entrega|vence|vencimiento|on|by|due|before|until|since|from|deadline|meeting):? $/u;
const AFTER_DAY = /^(?:\s*[:—–]| (?:a las?|at|por la) )/u;
const MEASURED =
  /^ ?(?:"|''|”|(?:kilos?|kgs?|grs?|gramos|lit(?:ro|er)s?|lts?|l|cm|mm|mts?|metros?|pulgadas?|horas?|tazas?|cuchara\p{L}*|inch(?:es)?|cups?|lbs?|pounds?|oz|teaspoons?|tablespoons?|(?:de|of) (?!\d))(?!\p{L}))/u;

function isFraction(phrase: string, before: string, after: string): boolean {
  const [top = 0, bottom = 0] = phrase.split('/').map(Number);
  if (!FRACTION.test(phrase) || (top > bottom && phrase !== '24/7')) return false;
  const isDay = BEFORE_DAY.test(before) || AFTER_DAY.test(after);
  return /\d $/.test(before) || MEASURED.test(after) || !isDay;
}

/** The days that a text names, by the day that it was written on. */
export function findDates(text: string, written: string): FoundDate[] {
  const folded = plegar(text);
  const found: FoundDate[] = [];
  for (const match of folded.matchAll(ANY)) {
    const [phrase] = match;
    const before = folded.slice(Math.max(0, match.index - 15), match.index);
    if (phrase === 'manana' && MORNING.test(before)) continue;
    const end = match.index + phrase.length;
    if (isFraction(phrase, before, folded.slice(end, end + 15))) continue;
    const kind = match.slice(1).findIndex((group) => group !== undefined);
    const reader = readers[kind];
    const day = reader?.read(reader.exact.exec(folded.slice(match.index))?.slice(1) ?? [], written);
    if (!day) continue;
    const [year, month, date] = day.split('-');
    found.push({
      text: text.slice(match.index, end),
      normalized: `${date}/${month}/${year}`,
      temporality: day < written ? 'pasado' : day === written ? 'presente' : 'futuro',
    });
  }
  return found;
}

const ONLY_WEEKDAY = new RegExp(`^(?:el |este |on |this )*(?:${names(WEEKDAYS)})$`, 'u');

/**
 * Whether a day is still to come where the sentence may tell of the past, too: "el lunes" is one of the same week, or
 * at most three days away.
 */
export function liesAhead({ text, normalized, temporality }: FoundDate, written: string): boolean {
  if (temporality !== 'futuro' || !ONLY_WEEKDAY.test(plegar(text))) return temporality === 'futuro';
  const ahead = daysBetween(written, diaDeDMA(normalized) ?? written) ?? 0;
  return ahead <= 3 || ahead <= 7 - (weekdayOf(written) || 7);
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

/** The next day with this number. */
function monthly(written: string, date: number): string | null {
  const [year = 0, month = 0] = written.split('-').map(Number);
  const here = dayOf(year, month, date);
  return here && here >= written ? here : dayOf(year, month + 1, date);
}

const weekdayOf = (day: string) => new Date(`${day}T00:00:00Z`).getUTCDay();

/** Days until a weekday comes, at least so many. */
const toWeekday = (from: string, weekday: number, least: number) =>
  ((weekday - weekdayOf(from) - least + 14) % 7) + least;

const wordNumber = (word: string) =>
  ['one', 'a', 'an', 'un', 'una'].includes(word)
    ? 1
    : Math.max(['', '', 'two', 'three'].indexOf(word), NUMBERS.indexOf(word));
