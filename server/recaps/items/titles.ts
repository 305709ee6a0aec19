import { partsOfLine } from '../../../src/records/lines/doers';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';

/** What a recap leaves to do, as its tasks say it by now, without whose it is. */
export async function titlesToDo(db: Database, id: number): Promise<string[]> {
  const items = await db.many<{ title: string }>(sql`
    select coalesce(task.title, item.title) as title
    from action_items item left join tasks task on task.id = task_id and task.deleted_at is null
    where meeting_id = ${id} and not discarded order by item.id`);
  return items.map(({ title }) => partsOfLine(title).told);
}

/** All that earlier searches found in it, discarded or not. */
export async function titlesFound(db: Database, id: number): Promise<string[]> {
  const found = await db.many<{ title: string }>(sql`
    select title from action_items where meeting_id = ${id}
    union select title from recap_findings where meeting_id = ${id} order by title`);
  return found.map(({ title }) => partsOfLine(title).told);
}
