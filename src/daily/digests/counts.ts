import { type Token, tableCount } from '../../backend/calls/request';
import type { DigestRange } from './periods';

export interface DigestCounts {
  tasks: number;
  meetings: number;
  notes: number;
  docs: number;
}

type Filter = [column: string, condition: string];

/** All four, or none: where one can't be counted, the others would tell half the truth. */
async function countAll(
  workspaceId: string,
  filters: Record<keyof DigestCounts, Filter[]>,
  token: Token,
): Promise<DigestCounts> {
  const count = (table: string, filter: Filter[]) =>
    tableCount(table, [['workspace_id', `eq.${workspaceId}`], ...filter], token);
  const [tasks, meetings, notes, docs] = await Promise.all([
    count('tasks', filters.tasks),
    count('meetings', filters.meetings),
    count('daily_notes', filters.notes),
    count('documents', filters.docs),
  ]);
  return { tasks, meetings, notes, docs };
}

const ENDED: Filter = ['status', 'neq.pending'];
const KEPT: Filter = ['deleted_at', 'is.null'];

/** What happened in the days that a digest covers. */
export function loadPeriodMetrics(workspaceId: string, { from, to }: DigestRange, token: Token) {
  const within = (column: string, first: string, last: string): Filter[] => [
    [column, `gte.${first}`],
    [column, `lte.${last}`],
  ];
  // A day ends at midnight where the reader is.
  const instant = (time: string) => new Date(time).toISOString();
  const moments = [instant(`${from}T00:00:00`), instant(`${to}T23:59:59`)] as const;
  const filters = {
    tasks: [ENDED, ...within('completed_at', ...moments)],
    meetings: within('date', from, to),
    notes: within('date', from, to),
    docs: within('updated_at', ...moments),
  };
  return countAll(workspaceId, filters, token);
}

/** What has changed since a digest was written. */
export function loadNoveltiesSince(workspaceId: string, since: string, token: Token) {
  const after = (column: string): Filter => [column, `gt.${since}`];
  const filters = {
    tasks: [KEPT, ENDED, after('completed_at')],
    meetings: [KEPT, after('created_at')],
    notes: [after('updated_at')],
    docs: [KEPT, after('updated_at')],
  };
  return countAll(workspaceId, filters, token);
}
