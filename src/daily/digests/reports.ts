import { deleteReport, getLastReports } from '../../backend/calls/reports';
import { type List, type RowsChange, rememberedRows } from '../../backend/lists';
import { sendWindowEvent } from '../../backend/windowEvents';
import type { Report } from '../../records/report';

/** The digests of a workspace without their texts, the last one first. */
export const REPORTS: List<Report> = {
  name: 'reports',
  read: async (id, token) =>
    (await getLastReports(id, token, 100)).toSorted((a, b) =>
      (b.report_date ?? '').localeCompare(a.report_date ?? ''),
    ),
  memory: rememberedRows((id) => `qv_reports_${id}`),
};

export const withoutReport = (
  id: Report['report_id'],
  token: string | null,
): RowsChange<Report> => ({
  apply: (rows) => rows.filter(({ report_id }) => report_id !== id),
  save: () => deleteReport(id, token),
});

/** Where the workspace says when digests are written and mailed by themselves. */
export const programarDigests = () =>
  sendWindowEvent('qv:open-workspace-settings', { tab: 'momentum' });
