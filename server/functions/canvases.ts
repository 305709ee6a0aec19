import { z } from 'zod';
import type { Canvas } from '../../src/records/canvas';
import { lightCanvas } from '../canvases/light';
import { picturesOfCanvas, saveScene, withPictures } from '../canvases/scene';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';
import { requireFolder, withFolder } from '../documents/tree';
import { serverFunction } from '../frame';
import { folderId, inWorkspace, itemId, itemIds, itemName } from '../input';
import { requireStaying } from '../moving/staying';
import { nameHolds } from '../nameSearch';
import { can, canWith } from '../rights';
import { canMakeIn, canOpen, receivedAs } from '../sharing/rights';
import { requireRoomForTexts } from '../storage/textQuota';
import { discard } from '../trash/kind';

export const getCanvases = serverFunction({
  name: 'get-canvases',
  method: 'GET',
  input: inWorkspace.extend({ search: z.string().optional(), ids: itemIds.optional() }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId, input: { search, ids } }) =>
    db.many<Canvas>(sql`
      select ${lightCanvas} from ${withFolder('canvases')}
      where canvases.workspace_id = ${workspaceId} and canvases.deleted_at is null
        ${search ? sql`and ${nameHolds(sql`canvases.name`, search)}` : sql``}
        ${ids ? sql`and canvases.id = any(${ids})` : sql``}
      order by canvases.updated_at desc, canvases.id desc`),
});

export const getCanvas = serverFunction({
  name: 'get-canvas',
  method: 'GET',
  input: z.object({
    id: itemId,
    /** Of its pictures only these, by their names with commas between them. */
    pictures: z.string().optional(),
  }),
  right: ({ id }) => canOpen('read', 'canvases', id),
  async run({ db, user, workspaceId, input: { id, pictures } }) {
    const asked = pictures === undefined ? undefined : sql`key = any(${pictures.split(',')})`;
    const canvas = await db.one<Canvas & { pictures: Record<string, unknown> | null }>(sql`
      select ${lightCanvas}, canvases.content, ${picturesOfCanvas(asked)} as pictures
      from ${withFolder('canvases')} where canvases.id = ${id}`);
    return {
      ...withPictures(canvas),
      ...(await receivedAs(db, user.id, workspaceId, 'canvases', id)),
    };
  },
});

export const createCanvas = serverFunction({
  name: 'create-canvas',
  input: inWorkspace.extend({
    name: itemName.default(''),
    parent_document_id: folderId.optional(),
  }),
  right: ({ workspace_id, parent_document_id }) => canMakeIn(workspace_id, parent_document_id),
  async run({
    db,
    user,
    workspaceId,
    input: { name, parent_document_id: parent = null },
    announce,
  }) {
    await requireFolder(db, workspaceId, parent);
    const { id } = await db.one<{ id: number }>(sql`
      insert into canvases (workspace_id, name, parent_document_id, created_by)
      values (${workspaceId}, ${name}, ${parent}, ${user.id}) returning id`);
    announce('canvases', 'INSERT', [id]);
    return {
      ...(await listed(db, id)),
      ...(await receivedAs(db, user.id, workspaceId, 'canvases', id)),
    };
  },
});

export const updateCanvas = serverFunction({
  name: 'update-canvas',
  method: 'PUT',
  input: z.object({
    id: itemId,
    name: itemName.optional(),
    parent_document_id: folderId.optional(),
    order: z.number().optional(),
    content: z
      .object({
        elements: z.array(z.looseObject({ id: z.string(), version: z.number() })),
        appState: z.record(z.string(), z.unknown()).default({}),
        /** Pictures that are new. */
        files: z.record(z.string(), z.unknown()).nullable().default(null),
      })
      .optional(),
  }),
  right: ({ id }) => canOpen('write', 'canvases', id),
  async run({ db, services, user, workspaceId, input, announce, afterCommit }) {
    const { id, content, ...fields } = input;
    const { name, parent_document_id: parent, order } = fields;
    if (parent !== undefined || order !== undefined) {
      await can('write', workspaceId)({ db, userId: user.id });
      await requireFolder(db, workspaceId, parent);
      await requireStaying(db, 'canvases', id, workspaceId);
    }
    if (content) {
      await saveScene(db, id, content, user.id);
      // Pages tell each other while they draw. What was drawn without a connection is saved later, by any page.
      const said = {
        elements: content.elements,
        ...(content.files && { pictures: Object.keys(content.files) }),
      };
      afterCommit(() => services.channels.broadcast(`canvas-${id}`, 'scene', said));
    }
    if (Object.values(fields).some((value) => value !== undefined)) {
      const updated_at = name === undefined ? sql`updated_at` : sql`now()`;
      const changes = assignments({ ...fields, updated_at });
      await db.run(sql`update canvases set ${changes} where id = ${id}`);
      announce('canvases', 'UPDATE', [id]);
    }
    return listed(db, id);
  },
});

export const deleteCanvas = serverFunction({
  name: 'delete-canvas',
  method: 'DELETE',
  input: z.object({ id: itemId }),
  right: ({ id }) => canWith('write', 'canvases', id),
  async run({ db, user, input: { id }, announce }) {
    await discard(db, 'canvases', id, user.id);
    announce('canvases', 'DELETE', [id]);
  },
});

export const duplicateCanvas = serverFunction({
  name: 'duplicate-canvas',
  input: z.object({ id: itemId }),
  right: ({ id }) => canWith('write', 'canvases', id),
  async run({ db, services, user, workspaceId, input, announce }) {
    const { size } = await db.one<{ size: number }>(sql`
      select pg_column_size(content) + coalesce((
        select sum(pg_column_size(picture)) from canvas_pictures where canvas_id = canvases.id), 0) as size
      from canvases where id = ${input.id}`);
    await requireRoomForTexts(db, services.settings, workspaceId, size);
    const { id } = await db.one<{ id: number }>(sql`
      insert into canvases (workspace_id, name, parent_document_id, "order", content, texts, created_by)
      select workspace_id, coalesce(nullif(name, ''), 'Canvas') || ' (copy)', parent_document_id,
        "order", content, texts, ${user.id}
      from canvases where id = ${input.id} returning id`);
    await db.run(sql`
      insert into canvas_pictures (canvas_id, key, picture)
      select ${id}, key, picture from canvas_pictures where canvas_id = ${input.id}`);
    await db.run(sql`
      insert into named_files (item_type, item_id, path, is_shown)
      select item_type, ${id}, path, is_shown from named_files
      where item_type = 'canvas' and item_id = ${input.id}`);
    announce('canvases', 'INSERT', [id]);
    return listed(db, id);
  },
});

function listed(db: Database, id: number): Promise<Canvas> {
  return db.one(
    sql`select ${lightCanvas} from ${withFolder('canvases')} where canvases.id = ${id}`,
  );
}
