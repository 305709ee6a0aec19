import type { RelatedEntities } from './task';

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

/** A day that nobody has written in. */
export const emptyDay = (date: string): DailyNote => ({
  id: null,
  date,
  content: '',
  content_hash: null,
});

/** Names that a text mentions, as words or as records. */
export type DetectedEntities = {
  people?: (string | { name?: string })[];
  projects?: (string | { name?: string })[];
  organizations?: (string | { name?: string })[];
  /** Older than `organizations`. */
  clients?: (string | { name?: string })[];
};

/** What the notes of a day are known to be about. */
export type IntelligenceIndex = { entities?: DetectedEntities };

/** Something that a day's note holds, as somebody reviewed it before closing the day. */
export type ReviewedItem = {
  selected: boolean;
  title: string;
  related_entities?: RelatedEntities;
  due_date?: string | null;
  /** The words of the note, where the title was changed: its mark is found again by them. */
  line?: string;
};

export type ReviewedTask = ReviewedItem & {
  /** How clear it is what there is to do: 0, 1 or 2. */
  acc?: number | null;
  urgent?: boolean;
  owner?: 'yo' | 'otro';
  /** Who has it in charge, where its line says so. */
  assignee_entity_id?: number | string | null;
  /** Already done when the day was closed. */
  hecha?: boolean;
};

/** What closing a day takes over from its note. */
export type CloseDayRequest = {
  day?: Pick<DailyNote, 'id' | 'date'>;
  tasks: ReviewedTask[];
  /** Decisions. */
  definitions: ReviewedItem[];
  /** What was already done. */
  worklog: ReviewedItem[];
  entities?: DetectedEntities;
};

export type ClosedItem = {
  id: number;
  title: string;
  /** The words of the note, where the title is another one. */
  line?: string;
  action_clarity?: number | null;
  due_date?: string | null;
  related_entities: RelatedEntities;
};

/** What one closing of a day saved, in the words of that day. */
export type ClosureContent = {
  tasks: ClosedItem[];
  definitions: ClosedItem[];
  worklog: ClosedItem[];
  entities: DetectedEntities;
  /** The lines of which whoever closed the day wanted nothing saved. */
  left_out?: string[];
};

/** A decision that was taken down. */
export type Definition = {
  id: number;
  title: string;
  date: string;
  source_type: string;
  source_date: string | null;
  /** The recap that it was taken down in. */
  source_id?: number | null;
  source_name?: string | null;
  /** The older decision that it takes the place of. */
  supersedes_title?: string | null;
  related_entities: RelatedEntities;
  created_at: string;
  updated_at: string;
};
