import { addDays, daysBetween } from '../../records/days';
import type { CalendarEvent } from './agenda/types';

/**
 * What the screen asks of sections that this version doesn't have yet: the calendar and the shared
 * things. Each answers what is true without them, and goes when its section brings its own.
 */

export interface ContadoresCompartidos {
  /** Boards and people that wait to be accepted. */
  porAceptar: number;
  /** Something waits, or was shared since the person last looked. */
  hayPunto: boolean;
}

const NADA: ContadoresCompartidos = { porAceptar: 0, hayPunto: false };

export const useContadoresCompartidos = (): ContadoresCompartidos => NADA;

/** The events of a workspace between two days, from calendars that are shown. */
export async function eventosDelWorkspace(_lapso: {
  workspaceId: string;
  desde: string;
  hasta: string;
  token: string | null;
}): Promise<CalendarEvent[]> {
  return [];
}

/** The outside calendars that are connected to a workspace. */
export async function listCalendarAccounts(
  _workspaceId: string,
  _token: string | null,
): Promise<unknown[]> {
  return [];
}

/** The days between two others on which an event takes place. Repetitions come with the calendar. */
export function expandOccurrences(event: CalendarEvent, from: string, to: string): string[] {
  const { start_date: start, end_date } = event;
  const length = start ? daysBetween(start, end_date || start) : null;
  if (!start || length === null) return [];
  return Array.from({ length: length + 1 }, (_, day) => addDays(start, day)).filter(
    (day) => day >= from && day <= to,
  );
}
