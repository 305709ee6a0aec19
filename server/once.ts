import { createHash } from 'node:crypto';
import type { Database } from './database/database';
import { json, sql } from './database/sql';

/**
 * A page that got no answer sends the same request again. What was done the first time is then only
 * answered again. `db` is the transaction in which `work` does all that it does.
 */
export async function once<Reply extends object>(
  db: Database,
  { id, userId }: { id: string; userId: string },
  work: () => Promise<Reply>,
): Promise<Reply> {
  const isNew = await db.run(sql`
    insert into answered_requests (id, user_id) values (${id}, ${userId}) on conflict do nothing`);
  const own = sql`id = ${id} and user_id = ${userId}`;
  if (!isNew) {
    const { reply } = await db.one<{ reply: Reply }>(sql`
      select reply from answered_requests where ${own}`);
    return reply;
  }
  const reply = await work();
  await db.run(sql`update answered_requests set reply = ${json(reply)} where ${own}`);
  return reply;
}

/** For functions that ask others outside, and so have no transaction from their beginning to their end. */
export const onceInTransaction = <Reply extends object>(
  db: Database,
  request: { id: string; userId: string },
  work: (inside: Database) => Promise<Reply>,
): Promise<Reply> => db.transaction((inside) => once(inside, request, () => work(inside)));

/** The id of a request that has none: the same for the same text, such as the message that it comes from. */
export function requestIdFor(text: string): string {
  const hex = createHash('sha256').update(text).digest('hex');
  return `${hex.slice(0, 8)}-${hex.slice(8, 12)}-4${hex.slice(13, 16)}-8${hex.slice(17, 20)}-${hex.slice(20, 32)}`;
}
