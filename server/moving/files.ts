import type { Database } from '../database/database';
import { join, type SqlText, sql } from '../database/sql';
import type { Services } from '../services';
import { filesOf, passOn } from '../storage/moved';
import { requireRoom } from '../storage/quota';
import { isShown } from '../storage/sight';
import type { Cargo } from './cargo';

/** The path of a stored file wherever a text holds its address. */
const PATH = 'editor-assets/([0-9a-f-]{36}/[0-9a-f-]{36}\\.[a-z0-9]{1,10})';

interface Way {
  from: string;
  to: string;
  userId: string;
}

/**
 * The files that moved items show go along, once the items have moved. They keep their address, by which
 * texts and the shared states of their editors know them.
 */
export async function moveFiles(
  db: Database,
  { settings }: Pick<Services, 'settings'>,
  cargo: Cargo,
  { from, to, userId }: Way,
): Promise<void> {
  const shown = await shownIn(db, (table) => sql`id = any(${cargo[table]})`, { named: isOpened });
  const paths = await filesOf(db, from, shown);
  if (paths.length === 0) return;
  const staying = await stillShown(db, from, paths);
  const { size } = await db.one<{ size: number }>(sql`
    select coalesce(sum(size), 0) as size from stored_objects
    where bucket = 'editor-assets' and workspace_id = ${from}
      and path = any(${paths}) and path <> all(${staying})`);
  await requireRoom({ db, settings }, { workspaceId: to, owner: userId }, size);
  await passOn(db, { paths, staying, from, to });
}

/** The files that something in a workspace shows, among them all of `paths` that are. */
export async function stillShown(
  db: Database,
  workspaceId: string,
  paths: readonly string[],
): Promise<string[]> {
  const here = sql`workspace_id = ${workspaceId}`;
  // Only what once named one of these files can show it: to read all texts would hold up everybody.
  const mayShow = (type: string) => sql`${here} and id in (
    select item_id from named_files where item_type = ${type} and path = any(${paths}))`;
  const rows: Partial<Record<keyof Cargo, SqlText>> = {
    documents: mayShow('document'),
    meetings: mayShow('meeting'),
  };
  return shownIn(db, (table) => rows[table] ?? here, {
    others: [
      sql`select null, null, content from daily_notes where ${here}`,
      sql`select null, null, content from own_parts
        where meeting_id in (select id from meetings where ${here})`,
    ],
  });
}

/** Whoever only wrote a file's address into a text takes it nowhere. */
const isOpened = isShown(sql`written.type`, sql`written.id`, sql`match[1]`);

/**
 * The files that rows of a workspace show, by what tells those rows in each table. `named` says which of
 * the addresses in a text count.
 */
async function shownIn(
  db: Database,
  rows: (table: keyof Cargo) => SqlText,
  { named = sql`true`, others = [] }: { named?: SqlText; others?: readonly SqlText[] },
): Promise<string[]> {
  const texts = [
    sql`select 'document', id, content from documents where ${rows('documents')}`,
    sql`select 'document', document_id, content from document_versions
      where document_id in (select id from documents where ${rows('documents')})`,
    sql`select 'meeting', id,
        concat_ws(' ', notes, user_notes, summary, transcription, screen_description) from meetings
      where ${rows('meetings')}`,
    sql`select 'canvas', id, content::text from canvases where ${rows('canvases')}`,
    // Without the clipped page or mail: what names a file there was written by anybody.
    sql`select null, null, concat_ws(' ', image_url, note) from web_clips
      where ${rows('web_clips')}`,
    sql`select 'task', id, description from tasks where ${rows('tasks')}`,
    ...others,
  ];
  const found = await db.many<{ path: string }>(sql`
    select unnest(array[file_path, cropped_path]) as path from document_files
    where ${rows('document_files')}
    union
    select path from artifact_versions
    where artifact_id in (select id from artifacts where ${rows('artifacts')})
    union
    select match[1] from (${join(texts, ' union all ')}) written (type, id, content),
      regexp_matches(content, ${PATH}, 'g') as match
    where strpos(content, 'editor-assets/') > 0 and ${named}`);
  return found.flatMap(({ path }) => path ?? []);
}
