import type { DailyNote } from '../../records/dailyNote';
import type { Report } from '../../records/report';
import type { ServerReply } from '../caller';
import { callForData, plainFetch, type Token } from './request';

/** Absent for a day without a note. */
export const getDailyNote = (date: string, workspaceId: string, token?: Token) =>
  callForData<DailyNote>('get-daily-note', { date, workspace_id: workspaceId }, token, 'GET');

/** The digests, without their content. */
export async function getLastReports(workspaceId: string, token?: Token, limit = 100) {
  const fields = { workspace_id: workspaceId, limit, fields: 'list', graficos: '1' };
  const reply = await plainFetch<ServerReply<{ reports?: Report[] }>>(
    'get-last-report',
    fields,
    token,
    'GET',
  );
  return reply.data?.reports || [];
}
