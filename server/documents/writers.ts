import type { Database } from '../database/database';
import { sql } from '../database/sql';

const isOld = sql`document_writers.wrote_at < now() - interval '1 minute'`;

/** Notes that somebody writes in a document. Their time may be a minute behind. */
export async function noteWriter(db: Database, documentId: number, userId: string): Promise<void> {
  await db.run(sql`
    insert into document_writers (document_id, user_id) values (${documentId}, ${userId})
    on conflict (document_id, user_id) do update set wrote_at = now() where ${isOld}`);
}
