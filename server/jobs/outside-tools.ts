import type { Herramienta } from '../../src/records/task';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';
import { ToolError } from '../tools/ask';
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
      select distinct tool_sites.workspace_id, tool_sites.tool
      from tool_sites join tool_grants on tool_grants.id = grant_id
      where coalesce(matched_at < now() - interval '100 seconds', true) and failure is null
        and coalesce(paused_until < now(), true)
        and exists (select from tool_places where site_id = tool_sites.id and sync_enabled)`);
    for (const { workspace_id, tool } of due) {
      if (signal.aborted) return;
      try {
        const { errors } = await matchTasks(services, workspace_id, tool);
        if (errors.length > 0) console.warn(`[tools] ${tool}: ${errors.length} not matched`);
      } catch (error) {
        // The others are none the worse for it.
        const isKnown = error instanceof ToolError;
        console.warn(`[tools] ${tool} of ${workspace_id}:`, isKnown ? error.message : error);
      }
    }
  },
};
