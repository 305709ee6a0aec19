import type { Definition } from '../../src/records/dailyNote';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { withRelations } from '../tasks/relations';

/** Decisions, the last ones first. */
export async function listDecisions(
  db: Database,
  { where, limit, offset = 0 }: { where: SqlText; limit: number; offset?: number },
): Promise<Definition[]> {
  const rows = await db.many<Definition>(sql`
    select id, title, date, 'daily_note' as source_type, date as source_date, created_at, updated_at
    from definitions where ${where}
    order by date desc, id desc limit ${limit} offset ${offset}`);
  return withRelations(db, 'definition', rows);
}

export const isAbout = (entityId: number) =>
  sql`id in (select definition_id from definition_entities where entity_id = ${entityId})`;
