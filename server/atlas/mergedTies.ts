import type { Database } from '../database/database';
import { column, sql } from '../database/sql';

interface Tie {
  /** The pairs of items and entities, with the column of the item. */
  links: string;
  id: string;
}

/** Notes down what is the first one's, before all of it becomes the second one's. */
export async function noteTies(
  db: Database,
  ties: readonly Tie[],
  source: number,
  target: number,
): Promise<void> {
  const name = sql`(select name_key from knowledge_entities where id = ${source})`;
  for (const { links, id } of ties) {
    await db.run(sql`
      insert into merged_ties (entity_id, name_key, links, item_id, was_shared)
      select ${target}, ${name}, ${links}, ${column(id)}, exists (
        select from ${column(links)} other
        where other.entity_id = ${target} and other.${column(id)} = own.${column(id)})
      from ${column(links)} own where entity_id = ${source}
      on conflict do nothing`);
  }
  await db.run(sql`
    insert into merged_ties (entity_id, name_key, links, item_id, was_shared)
    select ${target}, ${name}, 'tasks', id, false from tasks where assignee_entity_id = ${source}
    on conflict do nothing`);
  // Whoever had become a part of the first one before.
  await db.run(sql`
    insert into merged_ties (entity_id, name_key, links, item_id, was_shared)
    select ${target}, name_key, links, item_id, was_shared from merged_ties
    where entity_id = ${source} on conflict do nothing`);
}

/** Gives back what came along with a name, as far as nobody has taken it off since. Answers the tasks among it. */
export async function returnTies(
  db: Database,
  ties: readonly Tie[],
  { from, to, name }: { from: number; to: number; name: string },
): Promise<number[]> {
  const tasks = await db.ids(sql`
    update tasks set assignee_entity_id = ${to}
    where assignee_entity_id = ${from} and id in (
      select item_id from merged_ties
      where entity_id = ${from} and name_key = ${name} and links = 'tasks')
    returning id`);
  for (const { links, id } of ties) {
    const came = sql`
      select item_id from merged_ties
      where entity_id = ${from} and name_key = ${name} and links = ${links}`;
    const returned = await db.ids(sql`
      insert into ${column(links)} (${column(id)}, entity_id)
      select ${column(id)}, ${to}::bigint from ${column(links)}
      where entity_id = ${from} and ${column(id)} in (${came})
      on conflict do nothing returning ${column(id)} as id`);
    await db.run(sql`
      delete from ${column(links)}
      where entity_id = ${from} and ${column(id)} in (${came} and not was_shared)`);
    if (links === 'task_entities') tasks.push(...returned);
  }
  await db.run(sql`delete from merged_ties where entity_id = ${from} and name_key = ${name}`);
  return [...new Set(tasks)];
}
