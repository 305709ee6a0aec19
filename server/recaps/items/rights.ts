import { sql } from '../../database/sql';
import { requireStaying } from '../../moving/staying';
import { refuse } from '../../refusal';
import { canWith, type Right } from '../../rights';

/** Proposals and findings are changed by who may write where their recap is. */
export function canWithLeftover(table: 'action_items' | 'recap_findings', id: number): Right {
  return async (asked) => {
    const found = await asked.db.maybe<{ meeting_id: number }>(
      table === 'action_items'
        ? sql`select meeting_id from action_items where id = ${id}`
        : sql`select meeting_id from recap_findings where id = ${id}`,
    );
    if (!found) return refuse(404, 'Esa propuesta ya no está.');
    const workspaceId = await canWith('write', 'meetings', found.meeting_id)(asked);
    await requireStaying(asked.db, 'meetings', found.meeting_id, workspaceId);
    return workspaceId;
  };
}
