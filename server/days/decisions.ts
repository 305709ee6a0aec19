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
    select definitions.id, title, definitions.date,
      case when meeting_id is null then 'daily_note' else 'recap' end as source_type,
      meeting_id as source_id, meetings.name as source_name, definitions.date as source_date,
      definitions.created_at, definitions.updated_at, (
        select older.title from recap_findings join definitions older on older.id = changes_id
        where definition_id = definitions.id and not discarded order by recap_findings.id limit 1
      ) as supersedes_title
    from definitions
    left join meetings on meetings.id = meeting_id and meetings.deleted_at is null
    where ${where}
    order by definitions.date desc, definitions.id desc limit ${limit} offset ${offset}`);
  return withRelations(db, 'definition', rows);
}

export const isAbout = (entityId: number) =>
  sql`definitions.id in (select definition_id from definition_entities where entity_id = ${entityId})`;
