import { createHash } from 'node:crypto';
import type { Database } from './database/database';
import { json, type SqlText, sql } from './database/sql';
import { KEPT_FOR_A_WHILE } from './limits';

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
  const kept = (await hasRoomFor(db, userId, reply)) ? json(reply) : shortened(json(reply));
  await db.run(sql`update answered_requests set reply = ${kept} where ${own}`);
  return reply;
}

/** Where a reply is too much to be kept for long, the id of what was made is left of it. */
export const shortened = (reply: SqlText): SqlText => sql`
  case when ${reply} #> '{data,id}' is null then '{}'
    else jsonb_build_object('data', jsonb_build_object('id', ${reply} #> '{data,id}')) end`;

/** Letters of a reply that anybody gets any number of times. */
const SHORT = 8000;

/** What only reads may answer as much as a workspace holds, each time. */
async function hasRoomFor(db: Database, userId: string, reply: object): Promise<boolean> {
  const { length } = JSON.stringify(reply);
  if (length <= SHORT) return true;
  const { kept } = await db.one<{ kept: number }>(sql`
    select coalesce(sum(pg_column_size(reply)), 0) as kept from answered_requests
    where user_id = ${userId}`);
  return kept + length <= KEPT_FOR_A_WHILE;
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
