import { addDays, daysBetween } from '../../../src/records/days';
import type { RemoteTime } from './remote';

/** Outside calendars name the first day that is free again. */
export function wholeDays(start_date: string, after: string): RemoteTime {
  const nights = Math.max(0, (daysBetween(start_date, after) ?? 1) - 1);
  const hours = { start_time: null, end_time: null, time_zone: null };
  return { start_date, end_date: addDays(start_date, nights), all_day: true, ...hours };
}
