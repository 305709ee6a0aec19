import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { placedRecaps, placedTrees } from '../sharing/trees';

interface Lying {
  id: number;
  workspace_id: string;
}

/** What others shared with a person and that this person has in a workspace. */
export async function receivedIn(db: Database, userId: string, workspaceId: string) {
  const documents = await placedTrees(db, userId, workspaceId);
  return { documents, meetings: await placedRecaps(db, userId, workspaceId, documents) };
}

/** Those of some shared rows that hold the words of a query, each found by the words of the workspace where it lies. */
export const receivedWith = (
  table: SqlText,
  received: readonly Lying[],
  query: string,
): SqlText => sql`
  select ${table}.* from unnest(
    ${[...new Set(received.map((each) => each.workspace_id))]}::uuid[]) as origin
  join ${table} on workspace_id = origin and words @@ words_like(origin, ${query})
  where id = any(${received.map(({ id }) => id)}::bigint[]) and deleted_at is null`;
