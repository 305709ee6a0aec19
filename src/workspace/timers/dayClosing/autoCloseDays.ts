import { closeDayNote, getDailyNote, markAutoCloseAttempt } from '../../../backend/calls/days';
import { sendWindowEvent } from '../../../backend/windowEvents';

/** Closes each day as the person would. A day that fails is tried again later. */
export async function autoCloseDays(
  workspaceId: string,
  days: readonly string[],
  token: string,
): Promise<void> {
  for (const date of days) {
    await markAutoCloseAttempt(workspaceId, date, token);
    try {
      const note = await getDailyNote(date, workspaceId, token);
      if (!note || note.closed_at) continue;
      const nothing = { tasks: [], definitions: [], worklog: [] };
      await closeDayNote(workspaceId, note.id, date, nothing, token);
    } catch (error) {
      console.warn(`[cierre] ${date} sigue abierto`, error);
      continue;
    }
    sendWindowEvent('qv:ghost-tasks-changed');
    sendWindowEvent('qv:day-closed', { workspaceId, date });
  }
}
