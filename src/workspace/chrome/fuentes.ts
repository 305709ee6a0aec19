import type { CalendarEvent } from './agenda/types';

/**
 * What the bars show of sections that this version doesn't have yet. Each answers that there is
 * nothing; the section that brings the real answer replaces it here.
 */

export interface ContadoresCompartidos {
  /** Boards and people that wait to be accepted. */
  porAceptar: number;
  /** Something waits, or was shared since the person last looked. */
  hayPunto: boolean;
}

const NADA: ContadoresCompartidos = { porAceptar: 0, hayPunto: false };

export const useContadoresCompartidos = (): ContadoresCompartidos => NADA;

/** The events of a workspace between two days, "YYYY-MM-DD", from calendars that are shown. */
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
