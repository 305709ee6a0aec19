import { expect, test } from 'vitest';
import { writesMonthFirst } from './useOrdenDeFechas';

test.each([
  ['en', 'en-US', 'America/Chicago', true],
  ['en', 'en-US', 'America/Indiana/Indianapolis', true],
  // Many browsers elsewhere are American.
  ['en', 'en-US', 'Europe/London', false],
  ['en', 'en-US', 'America/Argentina/Buenos_Aires', false],
  ['en', 'en-GB', 'America/New_York', false],
  ['es', 'en-US', 'America/New_York', false],
] as const)('in %s, with a browser in %s at %s', (language, locale, timeZone, isMonthFirst) => {
  expect(writesMonthFirst(language, locale, timeZone)).toBe(isMonthFirst);
});
