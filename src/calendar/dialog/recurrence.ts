/*
 * Fills in, compares and describes repetition rules. `normalizeRecurrence` completes a partial
 * rule from its start date, and `buildRecurrence` uses it for what is to be stored. To compare
 * rules, `ruleKey` reduces completed ones to a text with only the fields that take effect; the
 * presets are recognised that way. Nothing here keeps state or alters a rule it is given.
 */
import { escribirFecha, traducir } from '../../i18n';
import { type EventRecurrence, firstRepetition } from '../../records/calendar/series';
import { addDays, weekdayOf } from '../../records/days';
import { addMonths, lastDayOf, monthOf } from '../days';
import { LETRAS_DE_DIAS } from '../names';

/** Weekdays count from 0, a Monday, and are shown in that order. */
export const WEEKDAY_ORDER = [0, 1, 2, 3, 4, 5, 6] as const;

/**
 * A real Monday to count from: weekday 2 gives 2024-01-03, a Wednesday, whose name is then written
 * out.
 */
const MONDAY = '2024-01-01';

/** "lunes" */
export const weekdayName = (weekday: number): string =>
  escribirFecha(addDays(MONDAY, weekday), { weekday: 'long' }) ?? '';
export const weekdayLetter = (weekday: number): string => LETRAS_DE_DIAS[weekday] ?? '';

/** Which of a month's Tuesdays, say. */
export const monthlyOrdinals = (): { valor: number; etiqueta: string }[] => [
  { valor: 1, etiqueta: traducir('primer') },
  { valor: 2, etiqueta: traducir('segundo') },
  { valor: 3, etiqueta: traducir('tercer') },
  { valor: 4, etiqueta: traducir('cuarto') },
  { valor: -1, etiqueta: traducir('último') },
];

type Given = Partial<EventRecurrence> | null | undefined;

/** With every field that the form shows; null for what doesn't repeat. */
export function normalizeRecurrence(value: Given, startDateISO: string): EventRecurrence | null {
  // An object without a type counts as not repeating too, such as the `rec` of the custom preset.
  if (!value?.type) return null;
  // Given fields stand after the defaults and win. A field must be left out to get its default,
  // since one set to undefined would override it. `byweekday` comes last so that an empty list
  // also becomes the weekday of the start.
  const weekday = weekdayOf(startDateISO);
  return {
    interval: 1,
    monthly_mode: 'dom',
    monthly_ordinal: ordinalOf(startDateISO),
    monthly_weekday: weekday,
    count: null,
    until: null,
    exdates: [],
    ...value,
    type: value.type,
    byweekday: value.byweekday?.length ? value.byweekday : [weekday],
  };
}

/** The fifth one is the last. */
function ordinalOf(day: string): number {
  // Days 1 to 7 are the first of their weekday, 8 to 14 the second: day 9 gives 2. Day 28 gives 4
  // even where it is the last one; days 29 to 31 give 5 and so -1.
  const ordinal = Math.ceil(Number(day.slice(8)) / 7);
  return ordinal > 4 ? -1 : ordinal;
}

/**
 * What is stored of an edited rule. A series that was moved keeps the day on which its weeks begin. The days
 * that a connected calendar had listed for it count no more.
 */
export function buildRecurrence(
  edited: Given,
  { startDateISO, exdates }: { startDateISO: string; exdates: string[] },
): EventRecurrence | null {
  // Has to go, or `presetOfRecurrence` would still call the new rule custom and
  // `describeRecurrence` would not tell its fields.
  const { listed: _, ...given } = edited ?? {};
  const rule = normalizeRecurrence(given, startDateISO);
  // The days handed over separately replace those in the edited rule.
  return rule && { ...rule, exdates };
}

interface Preset {
  id: string;
  etiqueta: string;
  /** Null doesn't repeat. */
  rec: Partial<EventRecurrence> | null;
}

const WORKDAYS = [0, 1, 2, 3, 4];

/**
 * Labels and rules depend on the start: 2027-03-09 offers Tuesdays, day 9 and the second Tuesday.
 * The `rec` of `custom` normalizes to null just like that of `none`, so a search by rule must
 * leave it out.
 */
export function recurrencePresets(startDateISO: string): Preset[] {
  const day = weekdayOf(startDateISO);
  const byWeekday = { monthly_mode: 'dow', monthly_ordinal: ordinalOf(startDateISO) } as const;
  return [
    { id: 'none', etiqueta: traducir('No se repite'), rec: null },
    { id: 'daily', etiqueta: traducir('Todos los días'), rec: { type: 'daily' } },
    {
      id: 'workdays',
      etiqueta: traducir('De lunes a viernes'),
      rec: { type: 'weekly', byweekday: WORKDAYS },
    },
    {
      id: 'weekly',
      etiqueta: traducir('Cada semana, el {{dia}}', { dia: weekdayName(day) }),
      rec: { type: 'weekly', byweekday: [day] },
    },
    {
      id: 'monthly',
      etiqueta: traducir('Cada mes, el día {{dia}}', { dia: Number(startDateISO.slice(8)) }),
      rec: { type: 'monthly' },
    },
    {
      id: 'monthlyWeekday',
      etiqueta: traducir('Cada mes, el {{cual}}', {
        cual: diaDelMes({ ...byWeekday, monthly_weekday: day }),
      }),
      rec: { type: 'monthly', ...byWeekday, monthly_weekday: day },
    },
    { id: 'yearly', etiqueta: traducir('Cada año'), rec: { type: 'yearly' } },
    { id: 'custom', etiqueta: traducir('Personalizado…'), rec: {} },
  ];
}

/** "segundo martes" */
function diaDelMes({
  monthly_ordinal: ordinal,
  monthly_weekday: weekday,
}: Pick<EventRecurrence, 'monthly_ordinal' | 'monthly_weekday'>): string {
  const which = monthlyOrdinals().find(({ valor }) => valor === ordinal)?.etiqueta ?? '';
  return `${which} ${weekdayName(weekday)}`;
}

export function presetOfRecurrence(value: Given, startDateISO: string): string {
  // `ruleKey` doesn't see `listed`, so without this check such a rule could pass for a plain
  // preset.
  if (value?.listed) return 'custom';
  const rule = normalizeRecurrence(value, startDateISO);
  // Null stays null and so matches only `none`. No preset has an end, which makes a weekly rule
  // with a count of 5 custom.
  const key = (other: EventRecurrence | null) => other && ruleKey(other);
  return (
    recurrencePresets(startDateISO).find(
      ({ id, rec }) => id !== 'custom' && key(normalizeRecurrence(rec, startDateISO)) === key(rule),
    )?.id ?? 'custom'
  );
}

/** Whether a series goes on in the same way until its end, whenever that is. */
export function isSameBesidesEnd(before: Given, after: Given, startDateISO: string): boolean {
  // Both are completed from the same day, so a missing field equals its default. With the ends
  // cleared, "5 times" and "until June" come out alike.
  const [a, b] = [before, after].map((each) => {
    const rule = normalizeRecurrence(each, startDateISO);
    return rule && ruleKey({ ...rule, count: null, until: null });
  });
  // The key leaves `listed` out; only whether each rule has it is compared, not which days it
  // holds.
  return a === b && !before?.listed === !after?.listed;
}

/** What two rules must share to say the same. Deleted repetitions are no part of a rule. */
function ruleKey({ type, interval, count, until, ...rule }: EventRecurrence): string {
  // Fields that the type doesn't use are blanked: a daily rule with [1, 3] left over from a weekly
  // one equals a plain daily rule. Weekdays are compared in order, so [4, 0] and [0, 4] differ.
  const { byweekday, monthly_mode, monthly_ordinal, monthly_weekday } = rule;
  const days = type === 'weekly' ? byweekday : [];
  const ofMonth = monthly_mode === 'dow' ? [monthly_ordinal, monthly_weekday] : [];
  return JSON.stringify([type, interval, count, until, days, type === 'monthly' ? ofMonth : []]);
}

export const firstOccurrenceDate = (value: EventRecurrence, startDateISO: string): string | null =>
  firstRepetition({ start_date: startDateISO, recurrence: value });

/** "Cada 2 semanas, lunes y viernes, 5 veces" */
export function describeRecurrence(value: EventRecurrence, startDateISO: string): string {
  if (value.listed) return traducir('Con una regla que sólo tiene su propio calendario');
  const { interval: n, count, until } = value;
  const end = until && escribirFecha(until, { day: 'numeric', month: 'short', year: 'numeric' });
  // Parts that are null, false or 0 fall out in the filter. A yearly rule names no day, and a
  // count keeps the end date from being told.
  return [
    n === 1 ? CADA[value.type].uno() : CADA[value.type].varios(n),
    daysIn(value, startDateISO),
    count && (count === 1 ? traducir('1 vez') : traducir('{{n}} veces', { n: count })),
    !count && end && traducir('hasta el {{fecha}}', { fecha: end }),
  ]
    .filter(Boolean)
    .join(', ');
}

/**
 * Holds functions so that texts are looked up when a sentence is made. It may stand below
 * `describeRecurrence`, which reads it only when called.
 */
const CADA: Record<EventRecurrence['type'], { uno: () => string; varios: (n: number) => string }> =
  {
    daily: {
      uno: () => traducir('Todos los días'),
      varios: (n) => traducir('Cada {{n}} días', { n }),
    },
    weekly: {
      uno: () => traducir('Cada semana'),
      varios: (n) => traducir('Cada {{n}} semanas', { n }),
    },
    monthly: {
      uno: () => traducir('Cada mes'),
      varios: (n) => traducir('Cada {{n}} meses', { n }),
    },
    yearly: { uno: () => traducir('Cada año'), varios: (n) => traducir('Cada {{n}} años', { n }) },
  };

function daysIn(rule: EventRecurrence, startDateISO: string): string | null {
  if (rule.type === 'weekly') {
    // Sorts a copy, as the list belongs to the rule.
    const names = [...rule.byweekday].sort((a, b) => a - b).map(weekdayName);
    // The last name is taken off to put " y " before it: [0, 2, 4] gives "lunes, miércoles y
    // viernes", and a single day stands alone.
    const last = names.pop() ?? '';
    return names.length > 0 ? `${names.join(', ')}${traducir(' y ')}${last}` : last;
  }
  if (rule.type !== 'monthly') return null;
  return rule.monthly_mode === 'dow'
    ? traducir('el {{cual}}', { cual: diaDelMes(rule) })
    : traducir('el día {{dia}}', { dia: Number(startDateISO.slice(8)) });
}

/** The same day of a later month; where that lacks it, as many days into the next one. */
export function addMonthsISO(day: string, months: number): string {
  // `over` is how far the day runs past the end of the later month. From 2026-11-30, three months
  // on, it is 30 - 28 = 2, so 2 March. From 2027-01-15 it is 15 - 30, below zero, and "2027-04-"
  // is simply joined with "15".
  const month = addMonths(monthOf(day), months);
  const over = Number(day.slice(8)) - Number(lastDayOf(month).slice(8));
  return over > 0 ? addDays(lastDayOf(month), over) : `${month.slice(0, 8)}${day.slice(8)}`;
}
