import { z } from 'zod';
import type { DocumentFile } from '../../src/records/document';
import type { CropRect } from '../../src/records/storage';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { requireFolder } from '../documents/tree';
import { type RowChange, serverFunction, topLevel, type WorkspaceCall } from '../frame';
import { flag, folderId, inWorkspace, itemId, itemIds, text } from '../input';
import { requireStaying } from '../moving/staying';
import { refuse } from '../refusal';
import { allows, can, canWith, type Right } from '../rights';
import { canOpen } from '../sharing/rights';
import { removeDiscarded } from '../storage/cleaning';
import { filesOf } from '../storage/moved';
import { filesSeenBy } from '../storage/named';
import { assetPathOf } from '../storage/names';
import { findObject } from '../storage/objects';
import { requireRoom } from '../storage/quota';
import { removeUnshown } from '../storage/unlisted';
import { usageOf } from '../storage/usage';

const oneFile = z.object({ file_id: itemId });
const fileName = text.pipe(z.string().trim().min(1).max(500));

/** What lies in a document that is in the trash is loose until that comes back. */
const folderHere = sql`documents.id = document_id and deleted_at is null`;

const record = sql`
  files.id, files.workspace_id, file_name, file_path, file_url, file_size, mime_type,
  crop, cropped_url, files.created_at,
  (select id from documents where ${folderHere}) as document_id,
  (select json_build_object('name', name) from documents where ${folderHere}) as documents`;

export const registerDocumentFile = serverFunction({
  name: 'register-document-file',
  input: inWorkspace.extend({
    document_id: folderId.default(null),
    file_name: fileName.catch('Archivo'),
    file_path: z.string(),
    file_url: z.string(),
    mime_type: z.string().max(200).default('application/octet-stream'),
  }),
  // Into a document that was shared for editing, its guests put files too.
  right: ({ workspace_id, document_id }) =>
    document_id ? canOpen('write', 'documents', document_id) : can('write', workspace_id),
  async run({ db, services, user, workspaceId, input, announce }) {
    const { document_id, file_name, file_url, mime_type } = input;
    const path = await requireStored(db, workspaceId, input.file_path);
    if (assetPathOf(file_url) !== path) refuse(400, 'La dirección no es la de ese archivo.');
    const seen = await filesSeenBy(db, user.id, workspaceId, [file_url]);
    if (!seen.has(file_url)) refuse(403, 'No tenés acceso a esos archivos.');
    await requireFolder(db, workspaceId, document_id);
    await requireRoom({ db, settings: services.settings }, { workspaceId, owner: user.id }, 0);
    const made = await db.one<DocumentFile>(sql`
      with files as (
        insert into document_files
          (workspace_id, document_id, file_name, file_path, file_url, mime_type, file_size, created_by)
        select ${workspaceId}, ${document_id}, ${file_name}, ${path}, ${file_url}, ${mime_type},
          size, ${user.id}
        from stored_objects where bucket = 'editor-assets' and path = ${path}
        returning *)
      select ${record} from files`);
    tell(announce, 'INSERT', made.id, [document_id]);
    return made;
  },
});

export const getAllFiles = serverFunction({
  name: 'get-all-files',
  input: inWorkspace.extend({
    unorganized: flag,
    document_id: itemId.optional(),
    ids: itemIds.optional(),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run({ db, workspaceId, input: { unorganized, document_id, ids } }) {
    const folder = document_id ? sql`and document_id = ${document_id}` : sql``;
    return db.many<DocumentFile>(sql`
      select ${record} from document_files files
      where workspace_id = ${workspaceId} ${unorganized ? sql`and not exists (select 1 from documents where ${folderHere})` : folder}
        ${ids ? sql`and files.id = any(${ids})` : sql``}
      order by created_at desc, id desc`);
  },
});

export const getDocumentFiles = serverFunction({
  name: 'get-document-files',
  input: z.object({ document_id: itemId }),
  right: ({ document_id }) => canOpen('read', 'documents', document_id),
  transaction: false,
  run: ({ db, input }) =>
    db.many<DocumentFile>(sql`
      select ${record} from document_files files where document_id = ${input.document_id} order by id`),
});

export const moveDocumentFile = serverFunction({
  name: 'move-document-file',
  input: oneFile.extend({ document_id: folderId.default(null) }),
  right: ({ file_id }) => canWith('write', 'document_files', file_id),
  async run({ db, workspaceId, input: { file_id, document_id }, announce }) {
    await requireFolder(db, workspaceId, document_id);
    await requireStaying(db, 'document_files', file_id, workspaceId);
    const before = await fileRecord(db, file_id);
    await db.run(sql`update document_files set document_id = ${document_id} where id = ${file_id}`);
    tell(announce, 'UPDATE', file_id, [before.document_id, document_id]);
    return fileRecord(db, file_id);
  },
});

export const renameDocumentFile = serverFunction({
  name: 'rename-document-file',
  input: oneFile.extend({ file_name: fileName }),
  right: ({ file_id }) => canWith('write', 'document_files', file_id),
  async run({ db, input: { file_id, file_name }, announce }) {
    await db.run(sql`update document_files set file_name = ${file_name} where id = ${file_id}`);
    const now = await fileRecord(db, file_id);
    tell(announce, 'UPDATE', file_id, [now.document_id]);
    return now;
  },
});

export const deleteDocumentFile = serverFunction({
  name: 'delete-document-file',
  input: oneFile,
  right: ({ file_id }) => canWith('write', 'document_files', file_id),
  transaction: false,
  async run({ db, services, workspaceId, input: { file_id }, announce }) {
    const folder = await db.transaction(async (inside) => {
      const { paths, document_id } = await inside.one<{ paths: string[]; document_id: number }>(sql`
        delete from document_files where id = ${file_id}
        returning document_id, array_remove(array[file_path, cropped_path], null) as paths`);
      // A duplicate is a second record of the same object, and texts show it by its address.
      await removeUnshown(inside, workspaceId, paths);
      return document_id;
    });
    tell(announce, 'DELETE', file_id, [folder]);
    await removeDiscarded(services);
  },
});

/** Whoever was given the document that a file lies in sees it as it is cut, too. */
const canSee =
  (id: number): Right =>
  async (asked) => {
    const member = canWith('read', 'document_files', id);
    if (await allows(member, asked)) return member(asked);
    const file = await asked.db.maybe<{ document_id: number | null }>(
      sql`select document_id from document_files where id = ${id}`,
    );
    return file?.document_id
      ? canOpen('read', 'documents', file.document_id)(asked)
      : member(asked);
  };

const fraction = z.number().min(0).max(1);

export const manageFileCrop = serverFunction({
  name: 'manage-file-crop',
  input: z.discriminatedUnion('action', [
    oneFile.extend({ action: z.literal('get') }),
    oneFile.extend({
      action: z.literal('set'),
      crop: z.object({ x: fraction, y: fraction, w: fraction, h: fraction }).nullable(),
      cropped_url: z.string().nullable(),
      cropped_path: z.string().nullable(),
    }),
  ]),
  right: ({ action, file_id }) =>
    action === 'get' ? canSee(file_id) : canWith('write', 'document_files', file_id),
  async run({ db, workspaceId, input, announce }) {
    if (input.action === 'set') {
      const { cropped_path, cropped_url, crop } = input;
      const path = cropped_path && (await requireStored(db, workspaceId, cropped_path));
      if (assetPathOf(cropped_url ?? '') !== path)
        refuse(400, 'La dirección no es la del recorte.');
      await db.run(sql`
        update document_files
        set crop = ${crop && json(crop)}, cropped_url = ${cropped_url}, cropped_path = ${path}
        where id = ${input.file_id}`);
      const { document_id } = await fileRecord(db, input.file_id);
      tell(announce, 'UPDATE', input.file_id, [document_id]);
    }
    return topLevel(
      await db.one<{ crop: CropRect | null; cropped_url: string | null }>(
        sql`select crop, cropped_url from document_files where id = ${input.file_id}`,
      ),
    );
  },
});

export const getStorageUsage = serverFunction({
  name: 'get-storage-usage',
  method: 'GET',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId }) => usageOf(db, workspaceId),
});

/** Lists of documents have the files with them that lie in each. */
function tell(
  announce: WorkspaceCall<unknown>['announce'],
  change: RowChange,
  file: string | number,
  folders: readonly (number | null)[],
): void {
  announce('document_files', change, [file]);
  announce(
    'documents',
    'UPDATE',
    folders.filter((folder) => folder !== null),
  );
}

function fileRecord(db: Database, id: number): Promise<DocumentFile> {
  return db.one(sql`select ${record} from document_files files where id = ${id}`);
}

/** The object that a path or public address means, which must lie in the workspace and be there. */
async function requireStored(db: Database, workspaceId: string, address: string): Promise<string> {
  const [own] = await filesOf(db, workspaceId, [address]);
  const path = own && assetPathOf(own);
  if (!path) return refuse(403, 'Ese archivo no es de este workspace.');
  if (!(await findObject(db, 'editor-assets', path))) refuse(404, 'Ese archivo no está guardado.');
  return path;
}
