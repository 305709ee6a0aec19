/*
 * Asks the server for reports, has them generated, deleted or mailed, and reads the log of
 * finished work. Readings go by GET through `sessionFetch`, which throws on a refused reply, so
 * the casts here only meet successful ones. Generating is a single `callServerFunction`, while
 * deleting goes on until the server answers. Nothing is kept between calls.
 */
import { isoDay } from '../../records/days';
import type { Report } from '../../records/report';
import { callServerFunction } from '../caller';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, sessionFetch, type Token } from './request';

/** The digests, without their content. */
export async function getLastReports(workspaceId: string, token?: Token, limit = 100) {
  // The same server function serves both readings: `fields: 'list'` with a limit asks for several,
  // `report_id` in `getLastReport` for one.
  const fields = { workspace_id: workspaceId, limit, fields: 'list', graficos: '1' };
  const reply = await sessionFetch('get-last-report', fields, token, 'GET');
  return (reply.data as { reports: Report[] }).reports;
}

/** One digest, whole. */
export async function getLastReport(
  workspaceId: string,
  reportId: number | string,
  token?: Token,
): Promise<Report | null> {
  const fields = { workspace_id: workspaceId, report_id: reportId, graficos: '1' };
  const reply = await sessionFetch('get-last-report', fields, token, 'GET');
  return reply.data as Report;
}

export type ReportPeriod =
  'daily' | 'weekly' | 'biweekly' | 'monthly' | 'trimestral' | 'semestral' | 'anual' | 'custom';

export function generateReport(
  workspaceId: string,
  type: ReportPeriod = 'daily',
  token?: Token,
  { date_from, date_to }: { date_from?: string; date_to?: string } = {},
) {
  // An empty string counts as no date: with '' for `date_from` and a day for `date_to`, only
  // `date_to` keeps a value.
  const days = { date_from: date_from || undefined, date_to: date_to || undefined };
  return callServerFunction(
    'generate-report',
    { workspace_id: workspaceId, report_type: type, local_date: isoDay(), ...days },
    token,
  );
}

/**
 * A lost answer can make the request go out again, so the same `reportId` may reach the server
 * twice.
 */
export const deleteReport = (reportId: number | string, token?: Token) =>
  callUntilAnswered('delete-report', { report_id: reportId }, token);

/** Mails the person the report about themselves; `motivo` says why there is none. */
export const enviarInformeVosAhora = (token?: Token) => callForData('send-own-report', {}, token);

/** What the workspace has finished, the last first. */
export const getWorkingLog = (
  workspaceId: string,
  token?: Token,
  limit = 50,
  offset = 0,
  status?: 'completed' | 'cancelled' | null,
  milestonesOnly?: boolean | null,
) =>
  sessionFetch(
    'get-working-log',
    {
      workspace_id: workspaceId,
      limit,
      offset,
      status: status || undefined,
      milestones_only: milestonesOnly ?? undefined,
    },
    token,
    'GET',
  );
