/*
 * Checks that presets are recognised after being stored, that rules read as the right sentence,
 * and that months are added across unequal lengths.
 */
import { expect, test } from 'vitest';
import {
  addMonthsISO,
  buildRecurrence,
  describeRecurrence,
  normalizeRecurrence,
  presetOfRecurrence,
  recurrencePresets,
} from './recurrence';

/** 9 March 2027 is the second Tuesday of its month. */
const TUESDAY = '2027-03-09';

test('each preset is known again, whatever was deleted of it', () => {
  // `none` has a null `rec` and stays null; the others carry the deleted day and must still match.
  const stored = recurrencePresets(TUESDAY)
    .filter(({ id }) => id !== 'custom')
    .map(({ rec }) => buildRecurrence(rec, { startDateISO: TUESDAY, exdates: ['2027-03-16'] }));
  expect(stored.map((rule) => presetOfRecurrence(rule, TUESDAY))).toEqual([
    ...['none', 'daily', 'workdays', 'weekly', 'monthly', 'monthlyWeekday', 'yearly'],
  ]);
  // The weekday is filled in as Tuesday, so the interval alone sets it apart from the weekly
  // preset.
  expect(presetOfRecurrence({ type: 'weekly', interval: 2 }, TUESDAY)).toBe('custom');
});

test('days that a connected calendar listed count until somebody chooses another rule', () => {
  // Without `listed` this would be the monthly preset.
  const listed = { type: 'monthly' as const, listed: [TUESDAY, '2027-03-31'] };
  expect(presetOfRecurrence(listed, TUESDAY)).toBe('custom');
  const chosen = buildRecurrence(
    { ...listed, interval: 2 },
    { startDateISO: TUESDAY, exdates: [] },
  );
  expect(chosen).not.toHaveProperty('listed');
});

// The second row names no weekday, so its "segundo martes" comes from the start date.
test.each([
  [
    { type: 'weekly', interval: 2, byweekday: [0, 4], count: 5 },
    'Cada 2 semanas, lunes y viernes, 5 veces',
  ],
  [{ type: 'monthly', monthly_mode: 'dow' }, 'Cada mes, el segundo martes'],
  [{ type: 'daily', until: '2027-04-01' }, 'Todos los días, hasta el 1 abr 2027'],
] as const)('says %j', (rule, sentence) => {
  const whole = normalizeRecurrence({ ...rule } as object, TUESDAY);
  expect(whole && describeRecurrence(whole, TUESDAY).replaceAll(' de ', ' ')).toBe(sentence);
});

// February 2027 has 28 days, two short of 30, which gives 2 March; in 2028 it has 29.
test.each([
  ['2026-11-30', '2027-03-02'],
  ['2027-11-30', '2028-03-01'],
  ['2027-01-15', '2027-04-15'],
])('three months after %s comes %s', (day, later) => expect(addMonthsISO(day, 3)).toBe(later));
