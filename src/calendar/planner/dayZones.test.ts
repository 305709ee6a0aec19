import { expect, test } from 'vitest';
import type { PlannerPrefs } from '../../records/profile';
import { computeDayZones, type DayZones, resumenDeEnergia } from './dayZones';
import { energiaMedia, energyCurve } from './energyCurve';
import { aMinutos, type Rango, textoDeRango } from './minutes';
import { diasLaborales } from './preferences';

/** The zones as they read on a clock. */
function clock(prefs: PlannerPrefs) {
  const text = (value: DayZones[keyof DayZones]) => {
    if (!Array.isArray(value)) return value;
    const ranges = (typeof value[0] === 'number' ? [value] : value) as Rango[];
    return ranges.map(textoDeRango).join(' ');
  };
  const zones = Object.entries(computeDayZones(prefs)).map(([name, value]) => [name, text(value)]);
  return Object.fromEntries(zones);
}

test('the usual day', () => {
  expect(clock({})).toEqual({
    startMin: 540,
    endMin: 1080,
    usableEnd: 1050,
    buffer: '17:30–18:00',
    lunch: '13:00–14:00',
    dip: '14:00–14:45',
    wave: '14:45–17:30',
    deep: '08:00–11:00',
    deepPlan: '09:00–11:00',
    shallow: '11:00–13:00 14:45–17:30',
    fuera: '07:00–09:00 18:00–22:00',
    deepFuera: '08:00–09:00',
    desde: 480,
    hasta: 1080,
  });
});

test.each<[string, PlannerPrefs, Record<string, unknown>]>([
  [
    'a peak in the afternoon',
    { peak: 'tarde' },
    { deepPlan: '15:00–17:30', shallow: '09:00–13:00 14:45–15:00', deepFuera: '', desde: 540 },
  ],
  [
    'an end before the start',
    { workStart: '10:00', workEnd: '09:00' },
    {
      lunch: null,
      dip: null,
      wave: null,
      buffer: '10:00–10:00',
      deepPlan: '',
      shallow: '',
      fuera: '07:00–10:00 10:00–13:00 14:00–22:00',
    },
  ],
  [
    'no lunch break',
    { lunchStart: '13:00', lunchEnd: '13:00' },
    { lunch: null, dip: null, wave: null, shallow: '11:00–17:30' },
  ],
  [
    'lunch before work',
    { lunchStart: '07:30', lunchEnd: '08:00' },
    { lunch: null, fuera: '07:00–07:30 08:00–09:00 18:00–22:00' },
  ],
  ['a very long dip', { dipMin: 200 }, { dip: '14:00–16:00' }],
  ['a dip that ends the day', { workEnd: '15:00' }, { dip: '14:00–14:30', wave: null }],
  [
    'a window too short to be one, late at night',
    { peak: 'custom', peakStart: '23:00', peakEnd: '23:05' },
    { deep: '23:00–23:59', hasta: 1440 },
  ],
  [
    'a window before work',
    { peak: 'custom', peakStart: '06:00', peakEnd: '08:30' },
    { deepPlan: '', deepFuera: '07:00–08:30', desde: 360 },
  ],
  ['a window that was never chosen', { peak: 'custom' }, { deep: '08:00–11:00' }],
  ['a day longer than the waking hours', { workStart: '06:30', workEnd: '22:30' }, { fuera: '' }],
])('%s', (_, prefs, expected) => {
  expect(clock(prefs)).toMatchObject(expected);
});

test('the energy of the usual day', () => {
  const zones = computeDayZones();
  expect(energyCurve(zones).map(({ minute, energy }) => [minute, energy])).toEqual([
    [aMinutos('08:00'), 0.86],
    [aMinutos('09:30'), 1],
    [aMinutos('11:00'), 0.84],
    [aMinutos('13:00'), 0.52],
    [aMinutos('14:00'), 0.42],
    [aMinutos('14:22') + 0.5, 0.16],
    [aMinutos('14:45'), 0.45],
    [aMinutos('16:07') + 0.5, 0.7],
    [aMinutos('17:30'), 0.4],
    [aMinutos('18:00'), 0.28],
  ]);
  expect(energiaMedia(zones)).toBeCloseTo(0.65, 2);
});

test('a profile in one line', () => {
  expect(resumenDeEnergia().pico).toBe('08:00–11:00');
  expect(resumenDeEnergia().jornada).toBe('09:00–18:00');
  expect(resumenDeEnergia({ peak: 'siesta' }).momento).toBe('');
});

test.each([
  [
    [5, '2', 2, 9, 1.5],
    [2, 5],
  ],
  [[], [0, 1, 2, 3, 4]],
  ['lunes', [0, 1, 2, 3, 4]],
])('%j are the work days %j', (workDays, expected) => {
  expect(diasLaborales({ workDays } as PlannerPrefs)).toEqual(expected);
});
