import { expect, test } from 'vitest';
import { dueBucketToDate } from './buckets';

test.each([
  ['Sunday', '2027-03-07', '2027-03-13', '2027-03-15'],
  ['Monday', '2027-03-08', '2027-03-13', '2027-03-22'],
  ['Friday', '2027-03-12', '2027-03-13', '2027-03-22'],
  ['Saturday', '2027-03-13', '2027-03-19', '2027-03-22'],
])('on a %s "this week" and "the next one" are days', (_, today, week, next) => {
  expect(dueBucketToDate('esta_semana', today)).toBe(week);
  expect(dueBucketToDate('proxima_semana', today)).toBe(next);
});
