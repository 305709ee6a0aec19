import type { WorkspaceNames } from '../../src/records/search';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { listTasksIn } from '../tasks/received';
import { receivedIn } from './received';

/** What is told of each kind, by which the application shows it. */
export const shown = {
  documents: sql`id, name, parent_document_id`,
  meetings: sql`id, name, date`,
  tasks: sql`id, title, status, due_date, urgent, nullif(backlog, false) as backlog`,
  clips: sql`id, title, domain`,
};

type Named = keyof typeof shown;

/** The newest first. */
export const tables = {
  documents: { table: sql`documents`, order: sql`updated_at desc, id desc` },
  meetings: { table: sql`meetings`, order: sql`date desc, id desc` },
  tasks: { table: sql`tasks`, order: sql`completed_at is null desc, updated_at desc, id desc` },
  clips: { table: sql`web_clips`, order: sql`created_at desc, id desc` },
} satisfies Record<Named, object>;

/** After some years there are tens of thousands: the older ones are looked for when somebody asks. */
const MOST_TOLD = 2000;

/** Those of a kind whose names are told. */
export const told = (kind: Named, workspaceId: string, fields: SqlText): SqlText => sql`
  select ${fields} from ${tables[kind].table}
  where workspace_id = ${workspaceId} and deleted_at is null
  order by ${tables[kind].order} limit ${MOST_TOLD}`;

/**
 * With what others shared into the workspace. They come as one piece of JSON, which leaves out what is
 * empty.
 */
export async function namesOf(
  db: Database,
  workspaceId: string,
  userId: string,
): Promise<WorkspaceNames> {
  const here = sql`workspace_id = ${workspaceId} and deleted_at is null`;
  const { names } = await db.one<{ names: WorkspaceNames }>(sql`select json_build_object(
    'documents', ${list(told('documents', workspaceId, shown.documents))},
    'meetings', ${list(told('meetings', workspaceId, shown.meetings))},
    'tasks', ${list(told('tasks', workspaceId, shown.tasks))},
    'entities', ${list(sql`
      select id, canonical_name, nullif(aliases, '{}') as aliases, type from knowledge_entities
      where ${here} and confianza = 'confirmada' order by updated_at desc`)},
    'canvases', ${list(sql`
      select id, name, parent_document_id from canvases where ${here} order by updated_at desc`)},
    'files', ${list(sql`
      select id, document_id, workspace_id, file_name, file_url, mime_type from document_files
      where workspace_id = ${workspaceId} order by created_at desc`)},
    'clips', ${list(told('clips', workspaceId, shown.clips))}
  ) as names`);
  const receivedTasks = await listTasksIn(
    db,
    { workspaceId, userId },
    { where: sql`tasks.workspace_id <> ${workspaceId} and tasks.deleted_at is null` },
  );
  const received = await receivedIn(db, userId, workspaceId);
  return {
    ...names,
    documents: [...names.documents, ...received.documents],
    meetings: [...names.meetings, ...received.meetings],
    tasks: [...names.tasks, ...receivedTasks],
  };
}

const list = (rows: SqlText) => sql`(
  select coalesce(json_agg(json_strip_nulls(row_to_json(item))), '[]') from (${rows}) as item)`;
