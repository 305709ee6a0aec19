/** The part of a calendar event that the agenda of a day reads. */
export interface CalendarEvent {
  id: string | number;
  title?: string;
  all_day?: boolean;
  /** Texts that begin with the clock time. */
  start_time?: string | null;
  end_time?: string | null;
  color?: string | null;
  collection_id?: string | number | null;
}
