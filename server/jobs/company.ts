import { rememberCompany } from '../atlas/company';
import { ties } from '../atlas/merge';
import { column, sql } from '../database/sql';
import type { Job } from '../jobRunner';

const COUNTED = [
  'knowledge_entities',
  ...new Set(ties.flatMap(({ items, links }) => [items, links])),
];

/** Counts anew who appears with whom, in the workspaces where something changed since. */
export const company: Job = {
  name: 'company',
  minutes: 30,
  async run({ db }, _round, stopping) {
    const changed = (table: 'meetings' | 'documents' | 'tasks' | 'knowledge_entities') => sql`
      exists (select 1 from ${column(table)} item
        where item.workspace_id = workspaces.id and item.updated_at >= counted_at)`;
    const workspaces = await db.many<{ id: string }>(sql`
      select id from workspaces left join atlas_company on workspace_id = id
      where counted_at is null or ${changed('meetings')} or ${changed('documents')}
        or ${changed('tasks')} or ${changed('knowledge_entities')}
      order by id`);
    // After much has arrived at once, such as a backup, counting would take minutes without this.
    if (workspaces.length > 0) await db.script(`analyze ${COUNTED.join(', ')}`);
    for (const { id } of workspaces) {
      if (stopping.aborted) return;
      await db
        .transaction(async (within) => {
          await within.run(sql`
            insert into atlas_company (workspace_id, counted_at) values (${id}, now())
            on conflict (workspace_id) do update set counted_at = excluded.counted_at`);
          await rememberCompany(within, id);
        })
        .catch((error) => console.error('[company]', id, error));
    }
  },
};
