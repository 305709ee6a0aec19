import type { Meeting } from '../../records/meeting';
import { callForData, type Token } from './request';

export type MeetingFilters = {
  /** Rows without their long texts, marked `_light`. */
  light?: boolean;
  limit?: number;
  date_from?: string;
  date_to?: string;
};

export async function getMeetings(
  workspaceId: string,
  { light, ...filters }: MeetingFilters = {},
  token?: Token,
): Promise<Meeting[]> {
  const fields = { workspace_id: workspaceId, ...filters, light: light ? 1 : undefined };
  const rows = (await callForData<Meeting[]>('get-meetings', fields, token, 'GET')) || [];
  return light ? rows.map((row) => ({ ...row, _light: true })) : rows;
}
