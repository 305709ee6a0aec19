import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { stillShown } from '../moving/files';
import { removeFiles } from './moved';

/** Removes those of a workspace's files that nothing there shows any more. The others wait until nothing does. */
export async function removeUnshown(
  db: Database,
  workspaceId: string,
  paths: readonly string[],
): Promise<void> {
  const shown = new Set(await stillShown(db, workspaceId, paths));
  const gone = paths.filter((path) => !shown.has(path));
  await removeFiles(db, workspaceId, gone);
  await db.run(sql`
    update stored_objects set unlisted = true
    where bucket = 'editor-assets' and path = any(${paths}) and not unlisted`);
}
