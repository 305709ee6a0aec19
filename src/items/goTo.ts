import type { RowId } from '../backend/events';
import { sendWindowEvent } from '../backend/windowEvents';
import { type Meeting, timeOfRecap } from '../records/meeting';

/** Shows in the calendar when something took place. */
export function gotoCalendarAt(item: Partial<Pick<Meeting, 'created_at' | 'date'>>): void {
  const ts = timeOfRecap(item);
  if (ts > 0) sendWindowEvent('qv:goto-calendar', { ts });
}

/** Opens a recap in its own section. */
export const openRecapChat = (id: RowId): void => sendWindowEvent('qv:chat-open-recap', { id });
