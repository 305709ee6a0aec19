/*
 * Pins down the due labels, elapsed times and postponed dates of tasks, with the current day or
 * moment passed in so that no result depends on when the tests run.
 */
import { expect, test } from 'vitest';
import { etiquetaDeVencimiento, posponerFecha, tiempoDesde } from './dates';

const today = '2027-03-10';

test.each([
  ['2027-03-10T23:00:00Z', 'hoy'],
  ['2027-03-09', 'ayer'],
  ['2027-03-12', 'vie 12 mar'],
  ['2027-03-30', 'mar 30 mar'],
  ['2028-03-30', '30 mar 2028'],
  ['pronto', null],
  [null, null],
])('a task due on %s says "%s"', (date, label) => {
  expect(etiquetaDeVencimiento(date, today)).toBe(label);
});

test.each([
  [30, 'recién'],
  [59 * 60, '59 min'],
  [3600, '1 h'],
  [49 * 3600, '2 d'],
])('%i seconds in progress are "%s"', (seconds, label) => {
  const now = Date.parse('2027-03-10T12:00:00Z');
  expect(tiempoDesde(new Date(now - seconds * 1000).toISOString(), now)).toBe(label);
});

// The last row was already late: 2026-02-01 lies before 2026-03-09, so the day is added to today.
test.each([
  [null, 1, '2026-03-10'],
  ['2026-03-20', 7, '2026-03-27'],
  ['2026-03-20T00:00:00Z', 1, '2026-03-21'],
  ['2026-02-01', 1, '2026-03-10'],
])('postpones a task due on %s by %i days', (dueDate, dias, fecha) => {
  expect(posponerFecha(dueDate, dias, '2026-03-09')).toBe(fecha);
});
