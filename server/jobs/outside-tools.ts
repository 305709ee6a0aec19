import type { Herramienta } from '../../src/records/task';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';
import { matchTasks } from '../tools/match';
import { untieLost } from '../tools/places';

/** Keeps the tasks of connected workspaces in step while nobody looks at them. */
export const outsideTasks: Job = {
  name: 'outside-tasks',
  minutes: 2,
  async run(services, _round, signal) {
    // A connection also goes with the account of whoever made it.
    await untieLost(services.db);
    const due = await services.db.many<{ workspace_id: string; tool: Herramienta }>(sql`
      select distinct workspace_id, tool from tool_sites
      where coalesce(matched_at < now() - interval '100 seconds', true)
        and exists (select from tool_places where site_id = tool_sites.id and sync_enabled)`);
    for (const { workspace_id, tool } of due) {
      if (signal.aborted) return;
      const { errors } = await matchTasks(services, workspace_id, tool);
      if (errors.length > 0) console.warn(`[tools] ${tool}: ${errors.length} not matched`);
    }
  },
};
