import { mergeScenes, type Scene } from '../../src/records/mergeScenes';
import type { Database } from '../database/database';
import { type SqlText, sql, storableJson } from '../database/sql';
import { noteBroughtFiles } from '../storage/named';
import { textsOf } from './texts';

/** A board's pictures are rows of their own: a stroke would else write all of them anew. */
export const picturesOfCanvas = (asked: SqlText = sql`true`): SqlText => sql`
  (select json_object_agg(key, picture) from canvas_pictures
    where canvas_id = canvases.id and ${asked})`;

export interface CanvasRow {
  content?: Pick<Scene, 'files'> | null;
  pictures: Record<string, unknown> | null;
}

/** A canvas as everybody knows it, whose scene has its pictures. */
export const withPictures = <Row extends CanvasRow>({ pictures, ...row }: Row) => ({
  ...row,
  content: row.content && { ...row.content, files: { ...row.content.files, ...pictures } },
});

/** Several people draw at once, and some save late: nobody's scene takes away what another one's brought. */
export async function saveScene(
  db: Database,
  id: number,
  sent: Scene,
  userId: string,
): Promise<void> {
  const {
    content,
    texts,
    workspace_id: workspaceId,
  } = await db.one<{
    content: Scene | null;
    texts: string;
    workspace_id: string;
  }>(sql`select content, texts, workspace_id from canvases where id = ${id} for update`);
  // Only now: a query that waits for a row sees other tables as they were before it waited.
  const keys = await db.many<{ key: string }>(sql`
    select key from canvas_pictures where canvas_id = ${id}`);
  const stored = content ?? { elements: [], appState: {}, files: null };
  const added = { ...stored.files, ...sent.files };
  const known = Object.fromEntries(keys.map(({ key }) => [key, true]));
  const scene = mergeScenes({ ...stored, files: known }, { ...sent, files: added }, Date.now());

  const [before, now] = [stored, sent].map(({ elements }) => JSON.stringify(elements));
  await noteBroughtFiles(db, { type: 'canvas', id }, { userId, workspaceId }, { before, now });

  const shown = Object.keys(scene.files ?? {});
  for (const key of shown.filter((key) => key in added)) {
    await db.run(sql`
      insert into canvas_pictures (canvas_id, key, picture)
      values (${id}, ${key}, ${storableJson(added[key])}::json)
      on conflict (canvas_id, key) do update set picture = excluded.picture`);
  }
  await db.run(sql`
    delete from canvas_pictures where canvas_id = ${id} and not key = any(${shown}::text[])`);
  await db.run(sql`
    update canvases set content = ${storableJson({ ...scene, files: {} })}::json, updated_at = now()
    where id = ${id}`);
  // Most strokes write nothing, and its words need not be told apart again.
  const written = textsOf(scene);
  if (written !== texts) {
    await db.run(sql`update canvases set texts = ${written} where id = ${id}`);
  }
}
