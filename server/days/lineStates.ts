import type { LineState } from '../../src/records/lines/types';
import type { Database } from '../database/database';
import { sql } from '../database/sql';

interface Row {
  id: number;
  date: string;
  text_key: string;
  done: boolean;
  dismissed: boolean;
  rang: boolean;
  task_id: number | null;
  status: string | null;
  gone: boolean | null;
}

/** What became of the marked lines of some days, by day and by the words of the line. */
export async function lineStates(
  db: Database,
  workspaceId: string,
  dates: readonly string[],
): Promise<Record<string, Record<string, LineState>>> {
  const rows = await db.many<Row>(sql`
    select note_lines.id, date, text_key, done, dismissed, rang, task_id, status,
      deleted_at is not null as gone
    from note_lines left join tasks on tasks.id = task_id
    where note_lines.workspace_id = ${workspaceId} and date = any(${dates}::date[])`);
  const days: Record<string, Record<string, LineState>> = {};
  for (const row of rows) {
    days[row.date] ??= {};
    Object.assign(days[row.date] ?? {}, { [row.text_key]: stateOf(row) });
  }
  return days;
}

function stateOf({ id, task_id, status, gone, done, dismissed, rang }: Row): LineState {
  const isDone = task_id ? status === 'completed' : done;
  const isOff = task_id ? gone || status === 'cancelled' : dismissed;
  return {
    estado: isDone ? 'hecha' : isOff ? 'cancelada' : rang ? 'sonado' : null,
    taskId: task_id,
    segmentId: task_id ? null : id,
    dismissed: task_id ? gone === true : dismissed,
  };
}
