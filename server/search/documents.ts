import { type FoundDocument, palabrasDe } from '../../src/records/search';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { nameHolds } from '../nameSearch';
import { placedTrees } from '../sharing/trees';
import { lineWith } from './line';
import { receivedWith } from './received';

/**
 * The documents that hold all words of a query, each as the beginning of a word: first those whose name has
 * them, then the ones that changed last. What others shared into the workspace is among them.
 */
export async function findDocuments(
  db: Database,
  workspaceId: string,
  { userId, query, limit }: { userId: string; query: string; limit: number },
): Promise<FoundDocument[]> {
  const received = await placedTrees(db, userId, workspaceId);
  const found = await db.many<{ id: number; name: string; content: string }>(sql`
    select id, name, content from (
      select * from documents
      where workspace_id = ${workspaceId} and deleted_at is null
        and words @@ words_like(${workspaceId}, ${query})
      union all ${receivedWith(sql`documents`, received, query)}) as found
    order by ${nameHolds(sql`name`, query)} desc, updated_at desc
    limit ${limit}`);
  const words = palabrasDe(query);
  return found.map(({ id, name, content }) => ({ id, name, line: lineWith(words, [content]) }));
}
