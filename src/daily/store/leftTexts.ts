import { storedAccessToken } from '../../backend/tokens';
import { isTextOpen } from '../../backend/typedText';
import { DayNote, readDay } from './DayNote';

/** Saves what an earlier page left of a day's note. */
export async function saveLeftText(key: string): Promise<void> {
  const [, workspaceId, date] = /^dia-(.+)-(\d{4}-\d{2}-\d{2})$/.exec(key) ?? [];
  if (!workspaceId || !date) return;
  const backend = { workspaceId, getToken: storedAccessToken };
  const note = await readDay(backend, date);
  if (!isTextOpen(key)) await new DayNote(backend, note).saveNow();
}
