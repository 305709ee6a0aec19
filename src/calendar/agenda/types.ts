import type { RepeatingEvent } from '../../records/calendar/series';

/** The part of a calendar event that the agenda of a day reads. */
export interface CalendarEvent extends Partial<RepeatingEvent> {
  id: string | number;
  title?: string;
  color?: string | null;
  collection_id?: string | number | null;
}
