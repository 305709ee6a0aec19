import { sql } from '../database/sql';
import { isOpen } from '../tasks/list';
import { ToolError } from './ask';
import { bringStorable } from './bring';
import { pairs } from './pairs';
import type { Place } from './place';
import type { Round } from './round';
import { goOnAlone, lookAt } from './send';

/**
 * Looks for tasks that are open here and that their list or project doesn't name any more, because they were done,
 * moved or deleted where no change told of it. `named` are those that are open there, where somebody has just
 * read them.
 */
export async function compareOpen(
  round: Round,
  place: Place,
  named: ReadonlySet<string> | null,
): Promise<void> {
  const { services, workspaceId } = round;
  const isIts = sql`tool_tasks.workspace_id = ${workspaceId} and home = ${place.external_id}
    and external_id is not null and not is_apart`;
  const open = await pairs(
    services.db,
    round,
    sql`${isIts} and ${isOpen} and coalesce(place_id = ${place.id}, true)`,
  );
  const names = named ?? (open.length > 0 ? await readNames(round, place) : new Set());
  for (const task of open) {
    if (task.is_gone || names.has(task.external_id ?? '')) continue;
    try {
      await lookAt(round, place, task);
    } catch (error) {
      if (!(error instanceof ToolError)) throw error;
      if (error.trouble === 'no_esta') await goOnAlone(round, task);
      // Somebody took away the right to see it: nobody knows whether it is over.
      else if (error.trouble !== 'sin_permiso') throw error;
    }
  }
  await services.db.run(sql`update tool_places set compared_at = now() where id = ${place.id}`);
}

/** Those that are open there. What isn't known to be in this list, such as a task that was restored, is brought. */
async function readNames(round: Round, place: Place): Promise<Set<string>> {
  const { services, tool, session } = round;
  const known = await services.db.many<{ external_id: string }>(sql`
    select external_id from tool_tasks where place_id = ${place.id} and external_id is not null`);
  const ids = new Set(known.map(({ external_id }) => external_id));
  const names = new Set<string>();
  for await (const page of tool.tasksSince(session, place, { since: null })) {
    for (const remote of page) {
      if (!ids.has(remote.id)) await bringStorable(round, place, remote);
      if (!remote.closed) names.add(remote.id);
    }
  }
  return names;
}
