/*
 * Reads and changes the lines of a workspace's notes on the server. The reads and the two syncs go
 * through callForData and fall back to an empty list, an empty map or 0 when the reply carries
 * nothing. A change to a single line takes another path: it is queued with changeInTurn and sent
 * by callUntilAnswered.
 */
import type { LineState } from '../../records/lines/types';
import { MOST_LINES, type ProvisionalLine, type RenglonHallado } from '../../records/provisional';
import type { NombresDeRenglon } from '../../records/task';
import type { Fields } from '../contract';
import { changeInTurn } from '../turns';
import { callUntilAnswered } from '../untilAnswered';
import { gather } from './gather';
import { callForData, type Token } from './request';

export async function getProvisionalLines(
  workspaceId: string,
  token?: Token,
): Promise<ProvisionalLine[]> {
  const fields = { workspace_id: workspaceId };
  const data = await callForData('get-provisional-tasks', fields, token, 'GET');
  return data?.lines ?? [];
}

/** Whatever isn't among the lines is gone. Answers how many changed. */
export async function syncNoteLines(
  workspaceId: string,
  date: string,
  lines: RenglonHallado[],
  token?: Token,
): Promise<number> {
  // No more than the first MOST_LINES are sent, so the caller's order decides which lines of a
  // long note are kept.
  const fields = { workspace_id: workspaceId, date, lines: lines.slice(0, MOST_LINES) };
  return (await callForData('sync-note-lines', fields, token))?.changed ?? 0;
}

/** Lets the server read the notes that changed without it. Answers how many lines changed. */
export async function refreshNoteLines(workspaceId: string, token?: Token): Promise<number> {
  const fields = { workspace_id: workspaceId };
  const data = await callForData('refresh-note-lines', fields, token);
  return data?.changed ?? 0;
}

/** By day, and then by the words of the line without case and accents. */
export const getLineStates = gather<Record<string, LineState>>(
  async (workspaceId, dates, token) => {
    const fields = { workspace_id: workspaceId, dates };
    return (await callForData('get-line-states', fields, token))?.days ?? {};
  },
);

export type AccionDeRenglon = 'done' | 'undone' | 'dismiss' | 'rang' | 'update' | 'set_day';

export const resolveNoteSegment = (
  workspaceId: string,
  date: string,
  segmentId: number | string,
  action: AccionDeRenglon,
  extra: { payload?: NombresDeRenglon; due_date?: string | null } = {},
  token?: Token,
) => {
  const line = { workspace_id: workspaceId, date, segment_id: segmentId };
  // A due_date of null is a value of its own here, distinct from leaving the field out.
  const fields = { ...line, action, ...extra } as Fields<'resolve-note-segment'>;
  return changeInTurn(`line ${segmentId}`, () =>
    callUntilAnswered('resolve-note-segment', fields, token),
  );
};
