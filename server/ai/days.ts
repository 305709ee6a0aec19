import type { Written } from '../../src/records/lines/dates';

/** What a model has to be told about days. */

/** "Tuesday, 2027-01-12" */
export const dayTold = (day: string): string =>
  `${new Date(day).toLocaleDateString('en', { weekday: 'long', timeZone: 'UTC' })}, ${day}`;

export const READ_LATER =
  'The text is read on other days: write the date of a day, never "today", "tomorrow" or "on Friday". Where it isn\'t clear which day is meant, keep the words that were used.';

export const FROM_THEIR_DAY =
  'Sources tell "today" and "Friday" by their own day. One without a date keeps such words.';

export const orderOfDates = ({ isMonthFirst }: Pick<Written, 'isMonthFirst'>): string[] =>
  isMonthFirst ? ['In dates such as 2/3 the month comes first: the third of February.'] : [];

/** For a text out of sources that are older than it. */
export const daysFor = (today: Written): string[] => [
  `Today is ${dayTold(today.day)}.`,
  READ_LATER,
  FROM_THEIR_DAY,
  ...orderOfDates(today),
];
