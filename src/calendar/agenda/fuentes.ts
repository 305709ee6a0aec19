import { addDays, daysBetween } from '../../records/days';
import type { CalendarEvent } from './types';

/**
 * The calendars of a workspace. There are none until the calendar section brings them, and each of
 * these answers what is true without them.
 */

/** The events of a workspace between two days, from calendars that are shown. */
export async function eventosDelWorkspace(_lapso: {
  workspaceId: string;
  desde: string;
  hasta: string;
  token: string | null;
}): Promise<CalendarEvent[]> {
  return [];
}

/** The outside calendars that are connected to a workspace. */
export async function listCalendarAccounts(
  _workspaceId: string,
  _token: string | null,
): Promise<unknown[]> {
  return [];
}

/** The days between two others on which an event takes place. Repetitions come with the calendar. */
export function expandOccurrences(event: CalendarEvent, from: string, to: string): string[] {
  const { start_date: start, end_date } = event;
  const length = start ? daysBetween(start, end_date || start) : null;
  if (!start || length === null) return [];
  return Array.from({ length: length + 1 }, (_, day) => addDays(start, day)).filter(
    (day) => day >= from && day <= to,
  );
}
