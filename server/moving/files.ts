import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { Services } from '../services';
import { requireRoom } from '../storage/quota';
import type { Cargo } from './cargo';

/** The path of a stored file wherever a text holds its address. */
const PATH = 'editor-assets/([0-9a-f-]{36}/[0-9a-f-]{36}\\.[a-z0-9]{1,10})';

interface Way {
  from: string;
  to: string;
  userId: string;
}

/**
 * The files that moved items show go along. They keep their address, by which texts and the shared
 * states of their editors know them.
 */
export async function moveFiles(
  db: Database,
  { settings }: Pick<Services, 'settings'>,
  cargo: Cargo,
  { from, to, userId }: Way,
): Promise<void> {
  const shown = await db.many<{ path: string; size: number }>(sql`
    select path, size from stored_objects
    where bucket = 'editor-assets' and workspace_id = ${from} and path in (
      select file_path from document_files where id = any(${cargo.document_files})
      union
      select cropped_path from document_files where id = any(${cargo.document_files})
      union
      select match[1] from (
        select content from documents where id = any(${cargo.documents})
        union all
        select content from document_versions where document_id = any(${cargo.documents})
        union all
        select concat(notes, user_notes, summary, transcription, screen_description) from meetings
        where id = any(${cargo.meetings})
        union all
        select content::text from canvases where id = any(${cargo.canvases})
        union all
        select concat(image_url, content_html, content_md, note) from web_clips
        where id = any(${cargo.web_clips})
        union all
        select description from tasks where id = any(${cargo.tasks})
      ) written, regexp_matches(content, ${PATH}, 'g') as match)`);
  if (shown.length === 0) return;
  const size = shown.reduce((sum, file) => sum + file.size, 0);
  await requireRoom({ db, settings }, { workspaceId: to, owner: userId }, size);
  await db.run(sql`
    update stored_objects set workspace_id = ${to}
    where bucket = 'editor-assets' and path = any(${shown.map(({ path }) => path)})`);
}
