import { z } from 'zod';
import type { Canvas } from '../../src/records/canvas';
import { mergeScenes, type Scene } from '../../src/records/mergeScenes';
import { lightCanvas } from '../canvases/light';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';
import { requireFolder, withFolder } from '../documents/tree';
import { serverFunction } from '../frame';
import { folderId, inWorkspace, itemId, itemName } from '../input';
import { nameHolds } from '../nameSearch';
import { can, canWith } from '../rights';
import { canMakeIn, canOpen, receivedAs } from '../sharing/rights';
import { discard } from '../trash/kind';

export const getCanvases = serverFunction({
  name: 'get-canvases',
  method: 'GET',
  input: inWorkspace.extend({ search: z.string().optional() }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId, input: { search } }) =>
    db.many<Canvas>(sql`
      select ${lightCanvas} from ${withFolder('canvases')}
      where canvases.workspace_id = ${workspaceId} and canvases.deleted_at is null
        ${search ? sql`and ${nameHolds(sql`canvases.name`, search)}` : sql``}
      order by canvases.updated_at desc, canvases.id desc`),
});

export const getCanvas = serverFunction({
  name: 'get-canvas',
  method: 'GET',
  input: z.object({ id: itemId }),
  right: ({ id }) => canOpen('read', 'canvases', id),
  async run({ db, user, workspaceId, input: { id } }) {
    const canvas = await db.one<Canvas>(sql`
      select ${lightCanvas}, canvases.content from ${withFolder('canvases')} where canvases.id = ${id}`);
    return { ...canvas, ...(await receivedAs(db, user.id, workspaceId, 'canvases', id)) };
  },
});

export const createCanvas = serverFunction({
  name: 'create-canvas',
  input: inWorkspace.extend({
    name: itemName.default(''),
    parent_document_id: folderId.optional(),
  }),
  right: ({ workspace_id, parent_document_id }) => canMakeIn(workspace_id, parent_document_id),
  async run({ db, user, workspaceId, input: { name, parent_document_id: parent = null } }) {
    await requireFolder(db, workspaceId, parent);
    const { id } = await db.one<{ id: number }>(sql`
      insert into canvases (workspace_id, name, parent_document_id, created_by)
      values (${workspaceId}, ${name}, ${parent}, ${user.id}) returning id`);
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
  async run({ db, user, workspaceId, input: { id, content, ...fields } }) {
    const { name, parent_document_id: parent, order } = fields;
    if (parent !== undefined || order !== undefined) {
      await can('write', workspaceId)({ db, userId: user.id });
      await requireFolder(db, workspaceId, parent);
    }
    const scene = content && (await withStored(db, id, content));
    const changes = assignments({
      ...fields,
      content: scene && sql`${JSON.stringify(scene)}::json`,
      updated_at: name !== undefined || content ? sql`now()` : sql`updated_at`,
    });
    await db.run(sql`update canvases set ${changes} where id = ${id}`);
    return listed(db, id);
  },
});

/** Several people draw at once, and some save late: nobody's scene takes away what another one's brought. */
async function withStored(db: Database, id: number, sent: Scene): Promise<Scene> {
  const { content } = await db.one<{ content: Scene | null }>(
    sql`select content from canvases where id = ${id} for update`,
  );
  return mergeScenes(content ?? { elements: [], appState: {}, files: null }, sent, Date.now());
}

export const deleteCanvas = serverFunction({
  name: 'delete-canvas',
  method: 'DELETE',
  input: z.object({ id: itemId }),
  right: ({ id }) => canWith('write', 'canvases', id),
  async run({ db, user, input: { id } }) {
    await discard(db, 'canvases', id, user.id);
  },
});

export const duplicateCanvas = serverFunction({
  name: 'duplicate-canvas',
  input: z.object({ id: itemId }),
  right: ({ id }) => canWith('write', 'canvases', id),
  async run({ db, user, input }) {
    const { id } = await db.one<{ id: number }>(sql`
      insert into canvases (workspace_id, name, parent_document_id, "order", content, created_by)
      select workspace_id, coalesce(nullif(name, ''), 'Canvas') || ' (copy)', parent_document_id,
        "order", content, ${user.id}
      from canvases where id = ${input.id} returning id`);
    return listed(db, id);
  },
});

function listed(db: Database, id: number): Promise<Canvas> {
  return db.one(
    sql`select ${lightCanvas} from ${withFolder('canvases')} where canvases.id = ${id}`,
  );
}
