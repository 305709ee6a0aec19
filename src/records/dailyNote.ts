/** The note of one day of a workspace. */
export type DailyNote = {
  /** Null until the server has a row for the day. */
  id: number | string | null;
  /** A day of the calendar, such as "2026-03-09". */
  date: string;
  content: string;
  analysis_summary?: unknown;
  content_hash?: string | null;
  closed_at?: string | null;
  closure_id?: number | string | null;
  ignored_at?: string | null;
};
