import { afterEach, expect, test, vi } from 'vitest';
import { fechaCorta } from './dates';

afterEach(() => vi.unstubAllEnvs());

test('a day is itself, also west of London', () => {
  vi.stubEnv('TZ', 'America/Argentina/Buenos_Aires');
  expect(fechaCorta('2027-03-09')).toBe(fechaCorta(new Date(2027, 2, 9, 23)));
  expect(fechaCorta('2027-03-09')).toMatch(/9.*2027/);
});

test('what is no date has a dash', () => {
  expect([null, '', 'ayer'].map((date) => fechaCorta(date))).toEqual(['—', '—', '—']);
});
