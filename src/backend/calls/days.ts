import type {
  CloseDayRequest,
  ClosureContent,
  DailyNote,
  Definition,
  DetectedEntities,
  IntelligenceIndex,
} from '../../records/dailyNote';
import { addDays, isoDay } from '../../records/days';
import { mergeContents } from '../../records/mergeContents';
import type { FoundDay } from '../../records/search';
import { ServerFunctionError, type ServerReply } from '../caller';
import { storedAccessToken } from '../tokens';
import { gather } from './gather';
import {
  callForData,
  callProcedure,
  changeForData,
  sessionFetch,
  type Token,
  tableRead,
} from './request';

// The note of a day

/** Absent for a day without a note. */
export const getDailyNote = (date: string, workspaceId: string, token?: Token) =>
  callForData('get-daily-note', { date, workspace_id: workspaceId }, token, 'GET');

const notesOfDays = gather<DailyNote>(async (workspaceId, dates, token) => {
  const fields = { workspace_id: workspaceId, dates };
  const notes = await callForData('get-daily-notes', fields, token);
  return Object.fromEntries((notes ?? []).map((note) => [note.date, note]));
});

/** The same for one of the many days that a screen shows at once. */
export const getNoteOfDay = async (
  date: string,
  workspaceId: string,
  token?: Token,
): Promise<DailyNote | undefined> => (await notesOfDays(workspaceId, [date], token))[date];

export type NoteState = Pick<DailyNote, 'date' | 'content_hash' | 'closed_at' | 'ignored_at'> & {
  /** What somebody hid of what was found in the note. */
  ocultos: unknown;
};

/** Of some days what is asked more often than their text. Nothing where they have no note. */
const statesOfDays = gather<NoteState>(async (workspaceId, dates, token) => {
  const states = await tableRead<NoteState>(
    'daily_notes',
    [
      ['select', 'date,content_hash,closed_at,ignored_at,ocultos'],
      ['workspace_id', `eq.${workspaceId}`],
      ['date', `in.(${dates.join()})`],
    ],
    token,
  );
  return Object.fromEntries(states.map((state) => [state.date, state]));
});

/** Tells of some days whether there is anything new to read. */
export async function getNoteStates(
  workspaceId: string,
  dates: readonly string[],
  token?: Token,
): Promise<NoteState[]> {
  const states = await statesOfDays(workspaceId, dates, token);
  return dates.flatMap((date) => states[date] ?? []);
}

type NoteText = Pick<DailyNote, 'content' | 'content_hash'>;

/**
 * Answers the text that the day has now. Given the note that the new text grew from, that is also what
 * somebody else wrote meanwhile; without it the new text is refused where there is one already.
 */
export async function writeDailyNote(
  date: string,
  workspaceId: string,
  content: string,
  token?: Token,
  base?: NoteText,
): Promise<Pick<DailyNote, 'id'> & NoteText> {
  const origin = base && { base_hash: base.content_hash ?? null };
  const fields = { date, workspace_id: workspaceId, content, ...origin };
  try {
    const saved = await callForData('write-daily-note', fields, token);
    return { ...saved, content };
  } catch (error) {
    const newer = newerNote(error);
    if (!base || !newer) throw error;
    const both = mergeContents(content, base.content, newer.content);
    return writeDailyNote(date, workspaceId, both, token, newer);
  }
}

function newerNote(error: unknown): NoteText | undefined {
  if (!(error instanceof ServerFunctionError) || error.code !== 'note_changed') return undefined;
  return (error.data as ServerReply<unknown, { note?: NoteText }>).note;
}

/** What the day's note is about. Nobody waits for it. */
export async function writeDailyNoteIndex(
  date: string,
  workspaceId: string,
  index: IntelligenceIndex,
  token?: Token,
): Promise<void> {
  if (!token && !storedAccessToken()) return;
  const fields = { date, workspace_id: workspaceId, intelligence_index: index };
  await callForData('write-daily-note', fields, token).catch(() => {});
}

/** Counts only while the note still has the text with that hash. Nobody waits for it. */
export async function saveDailyNoteSummary(
  date: string,
  workspaceId: string,
  contentHash: string,
  summary: unknown,
  token?: Token,
): Promise<void> {
  const analysed = { content_hash: contentHash, analysis_summary: summary };
  const fields = { date, workspace_id: workspaceId, ...analysed };
  await callForData('save-daily-note-summary', fields, token).catch(() => {});
}

/** Whom and what the last notes name, the newest first. */
export async function getRecentNoteEntities(
  workspaceId: string,
  token?: Token,
): Promise<DetectedEntities[]> {
  const notes = await tableRead<{ intelligence_index: IntelligenceIndex | null }>(
    'daily_notes',
    [
      ['select', 'intelligence_index'],
      ['workspace_id', `eq.${workspaceId}`],
      ['order', 'date.desc'],
      ['limit', '30'],
    ],
    token,
  );
  return notes.flatMap(({ intelligence_index: index }) => index?.entities ?? []);
}

/** Days that hold what somebody looks for, the last first. */
export async function searchDailyNotes(
  workspaceId: string,
  query: string,
  token?: Token,
  { limit = 20, excludeDates = [] }: { limit?: number; excludeDates?: readonly string[] } = {},
): Promise<FoundDay[]> {
  const fields = { workspace_id: workspaceId, query, limit, exclude_dates: excludeDates };
  return (await callForData('search-daily-notes', fields, token)) ?? [];
}

/** The note put in order, as Markdown. Protected lines come back as they are. */
export const refactorDailyNote = async (
  content: string,
  workspaceId: string,
  date: string,
  protegidas: readonly string[],
  token?: Token,
) => {
  const fields = { content, workspace_id: workspaceId, date, protegidas };
  return (await callForData('refactor-daily-note', fields, token)).markdown;
};

// Closing a day

export async function closeDayNote(
  workspaceId: string,
  noteId: number | string | null,
  date: string,
  { day: _, ...request }: CloseDayRequest,
  token?: Token,
) {
  const fields = { workspace_id: workspaceId, daily_note_id: noteId, date, ...request };
  return changeForData('close-day-note', fields, token);
}

/** Deletes what the closing had created. */
export async function reopenDayNote(workspaceId: string, noteId: number | string, token?: Token) {
  const fields = { workspace_id: workspaceId, daily_note_id: noteId };
  return changeForData('reopen-day-note', fields, token);
}

export async function getNoteClosureContent(
  workspaceId: string,
  closureId: number | string,
  token?: Token,
): Promise<ClosureContent | null> {
  const fields = { workspace_id: workspaceId, closure_id: closureId };
  const reply = await sessionFetch('get-note-closure-content', fields, token, 'GET');
  return reply.data ?? null;
}

/** The decisions of a workspace, or those about one entity; the last first. */
export async function getDefinitions(
  workspaceId: string,
  entityId?: number | string | null,
  token?: Token,
  limit = 50,
  offset = 0,
): Promise<Definition[]> {
  const fields = { workspace_id: workspaceId, entity_id: entityId || undefined, limit, offset };
  const reply = await sessionFetch('get-definitions', fields, token, 'GET');
  return reply.data?.definitions ?? [];
}

// Days by what happened to them. These reads give nothing where they fail.

/** The closed days of a month, which counts from 1. */
export async function getClosedDayDates(
  workspaceId: string,
  year: number,
  month: number,
  token?: Token,
): Promise<string[]> {
  const rows = await tableRead<{ date: string }>(
    'daily_notes',
    [
      ['select', 'date'],
      ['workspace_id', `eq.${workspaceId}`],
      ['closed_at', 'not.is.null'],
      ['date', `gte.${isoDay(new Date(year, month - 1, 1))}`],
      ['date', `lte.${isoDay(new Date(year, month, 0))}`],
    ],
    token,
  );
  return rows.map(({ date }) => date);
}

const HOUR = 3_600_000;

/**
 * Days of the last eight that nobody closed or set aside, and whose automatic closing hasn't failed
 * three times or just now. The last first.
 */
export async function getDaysToAutoClose(workspaceId: string, token?: Token): Promise<string[]> {
  if (!workspaceId) return [];
  const today = isoDay();
  const anHourAgo = new Date(Date.now() - HOUR).toISOString();
  const again = `and(auto_close_attempts.lt.3,auto_close_attempted_at.lt.${anHourAgo})`;
  const rows = await tableRead<{ date: string }>(
    'daily_notes',
    [
      ['select', 'date'],
      ['workspace_id', `eq.${workspaceId}`],
      ['date', `lt.${today}`],
      ['date', `gte.${addDays(today, -8)}`],
      ['closed_at', 'is.null'],
      ['ignored_at', 'is.null'],
      // Somebody further west may still be writing.
      ['members_in_day', 'eq.0'],
      // Whoever is writing in it past midnight ends their sentence first, on whatever device.
      ['quiet_minutes', 'gte.2'],
      ['or', `(auto_close_attempted_at.is.null,${again})`],
      ['order', 'date.desc'],
      ['limit', '25'],
    ],
    token,
  );
  return rows.map(({ date }) => date).filter(Boolean);
}

export async function markAutoCloseAttempt(workspaceId: string, date: string, token?: Token) {
  if (!workspaceId || !date) return;
  const fields = { p_workspace_id: workspaceId, p_date: date };
  await callProcedure('mark_auto_close_attempt', fields, token);
}

/** What is hidden on that day, as the server last heard; null where it heard nothing or can't be asked. */
export async function getHiddenOfDay(
  workspaceId: string,
  date: string,
  token?: Token,
): Promise<string[] | null> {
  const [note] = await getNoteStates(workspaceId, [date], token);
  return Array.isArray(note?.ocultos) ? note.ocultos.map(String) : null;
}

/** Replaces the list of what is hidden on that day, and answers whether that worked. */
export async function guardarOcultosDelDia(
  workspaceId: string,
  date: string,
  hidden: unknown,
  token?: Token,
): Promise<boolean> {
  if (!workspaceId || !date) return false;
  const p_ocultos = Array.isArray(hidden) ? hidden : [];
  const fields = { p_workspace_id: workspaceId, p_date: date, p_ocultos };
  return callProcedure('guardar_ocultos_del_dia', fields, token);
}
