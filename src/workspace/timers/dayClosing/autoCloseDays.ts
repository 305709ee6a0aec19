import { closeDayNote, getDailyNote, markAutoCloseAttempt } from '../../../backend/calls/days';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { messageOf } from '../../../platform/messageOf';
import { type Day, saveOpenNotes, tellOutcome } from './openNotes';

/** Closes each day as its person would who changes nothing in the review. One that can't be closed is offered again later. */
export async function autoCloseDays(
  workspaceId: string,
  days: readonly string[],
  token: string,
): Promise<void> {
  for (const date of days) {
    const day = { workspaceId, date };
    const isClosed = await close(day, token);
    if (isClosed) sendWindowEvent('qv:ghost-tasks-changed');
    tellOutcome(isClosed ? 'qv:day-closed' : 'qv:day-left-open', day);
  }
}

async function close(day: Day, token: string): Promise<boolean> {
  const { workspaceId, date } = day;
  try {
    await saveOpenNotes(day);
    await markAutoCloseAttempt(workspaceId, date, token);
    const note = await getDailyNote(date, workspaceId, token);
    const { leerRevision, pedidoDeCierre } = await import('../../../daily/closing');
    const revision = await leerRevision({ workspaceId, date, content: note?.content ?? '' }, token);
    await closeDayNote(workspaceId, note?.id ?? null, date, pedidoDeCierre(revision), token);
    return true;
  } catch (error) {
    // Another device was quicker.
    if (messageOf(error).includes('already closed')) return true;
    console.warn(`[cierre] ${date} sigue abierto:`, error);
    return false;
  }
}
