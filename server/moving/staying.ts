import { type Database, GIVE_WAY, QueryError } from '../database/database';
import { column, sql } from '../database/sql';

/**
 * Whatever is tied to a thing lies in the same workspace. From here on the thing stays there until the transaction
 * ends. Where it has left since somebody looked, all is to be done anew, from that look on.
 */
export async function requireStaying(
  db: Database,
  table: string,
  id: number,
  workspaceId: string,
): Promise<void> {
  await db.run(sql`select id from workspaces where id = ${workspaceId} for share`);
  const isHere = await db.maybe(
    sql`select 1 from ${column(table)} where id = ${id} and workspace_id = ${workspaceId}`,
  );
  if (!isHere) throw new QueryError('It went to another workspace meanwhile', GIVE_WAY);
}
