import { sql } from '../database/sql';
import { reach } from '../reaching/reach';
import type { Services } from '../services';

/** Tells whoever asked for a summary that it is there, in case they don't look at it any more. */
export async function tellReady(services: Services, userId: string, id: number): Promise<void> {
  const recap = await services.db.maybe<{ name: string; own_workspace: string | null }>(sql`
    select name, (
      select members.workspace_id from workspace_members members
      where members.workspace_id = meetings.workspace_id and user_id = ${userId}) as own_workspace
    from meetings where id = ${id} and deleted_at is null`);
  if (!recap) return;
  const { name, own_workspace } = recap;
  await reach(services, userId, {
    kind: 'recap_ready',
    say: (language) => ({ title: language === 'en' ? 'Recap ready' : 'Recap listo', body: name }),
    query: `recap=${id}${own_workspace ? `&ws=${own_workspace}` : ''}`,
    fields: { meeting_id: id },
    pagesFirst: 'in view',
  });
}
