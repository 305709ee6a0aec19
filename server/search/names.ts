import type { WorkspaceNames } from '../../src/records/search';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { placedTrees } from '../sharing/trees';
import { listTasksIn } from '../tasks/received';

/** What is told of each kind, by which the application shows it. */
export const shown = {
  documents: sql`id, name, parent_document_id`,
  meetings: sql`id, name, date`,
  tasks: sql`id, title, status, due_date, urgent, nullif(backlog, false) as backlog`,
  clips: sql`id, title, domain`,
};

/**
 * With what others shared into the workspace. There may be tens of thousands: they come as one piece
 * of JSON, which leaves out what is empty.
 */
export async function namesOf(
  db: Database,
  workspaceId: string,
  userId: string,
): Promise<WorkspaceNames> {
  const here = sql`workspace_id = ${workspaceId} and deleted_at is null`;
  const { names } = await db.one<{ names: WorkspaceNames }>(sql`select json_build_object(
    'documents', ${list(sql`
      select ${shown.documents} from documents where ${here} order by updated_at desc`)},
    'meetings', ${list(sql`select ${shown.meetings} from meetings where ${here} order by date desc`)},
    'tasks', ${list(sql`
      select ${shown.tasks} from tasks where ${here} order by completed_at is null desc, updated_at desc`)},
    'entities', ${list(sql`
      select id, canonical_name, nullif(aliases, '{}') as aliases, type from knowledge_entities
      where ${here} and confianza = 'confirmada' order by updated_at desc`)},
    'canvases', ${list(sql`
      select id, name, parent_document_id from canvases where ${here} order by updated_at desc`)},
    'files', ${list(sql`
      select id, document_id, workspace_id, file_name, file_url, mime_type from document_files
      where workspace_id = ${workspaceId} order by created_at desc`)},
    'clips', ${list(sql`select ${shown.clips} from web_clips where ${here} order by created_at desc`)}
  ) as names`);
  const receivedTasks = await listTasksIn(
    db,
    { workspaceId, userId },
    { where: sql`tasks.workspace_id <> ${workspaceId} and tasks.deleted_at is null` },
  );
  return {
    ...names,
    documents: [...names.documents, ...(await placedTrees(db, userId, workspaceId))],
    tasks: [...names.tasks, ...receivedTasks],
  };
}

const list = (rows: SqlText) => sql`(
  select coalesce(json_agg(json_strip_nulls(row_to_json(item))), '[]') from (${rows}) as item)`;
