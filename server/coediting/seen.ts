import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { KEPT_FOR_A_WHILE } from '../limits';
import type { Item } from './items';

/** Notes what somebody is shown of a text: what they write back as a whole grew from that. */
export async function noteSeen(
  db: Database,
  sessionId: string,
  { type, id }: Item,
  content: string,
): Promise<void> {
  await db.run(sql`
    insert into seen_texts (session_id, entity_type, entity_id, content)
    values (${sessionId}, ${type}, ${id}, ${content})
    on conflict (entity_type, entity_id, session_id)
    do update set content = excluded.content, seen_at = now()
    where seen_texts.content <> excluded.content or seen_texts.seen_at < now() - interval '1 hour'`);
  // Whoever opens a great many long ones writes in the last.
  if (content.length < LONG) return;
  await db.run(sql`
    delete from seen_texts using (
      select ctid as place,
        sum(pg_column_size(content)) over (order by seen_at desc, entity_type, entity_id) as together
      from seen_texts where session_id in (
        select other.id from sessions join sessions other using (user_id)
        where sessions.id = ${sessionId})
    ) as seen
    where seen_texts.ctid = place and together > ${KEPT_FOR_A_WHILE}`);
}

const LONG = 100_000;

/** For the rest of the transaction, what is written from outside grew from what this session has seen. */
export async function writeAsReader(db: Database, sessionId: string): Promise<void> {
  await db.run(sql`select set_config('quorvanelle.writer', ${sessionId}, true)`);
}
