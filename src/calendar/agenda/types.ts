/** The part of a calendar event that the agenda of a day reads. */
export interface CalendarEvent {
  id: string | number;
  title?: string;
  /** Days such as "2026-03-09". */
  start_date?: string;
  end_date?: string | null;
  all_day?: boolean;
  /** Texts that begin with the clock time, such as "09:30". */
  start_time?: string | null;
  end_time?: string | null;
  color?: string | null;
  collection_id?: string | number | null;
}
