import type { Document, DocumentFile } from '../../src/records/document';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { nameHolds } from '../nameSearch';
import { placedTrees, sharedOut } from '../sharing/trees';
import { subtreeOf, withFolder } from './tree';

export const lightDocument = sql`
  documents.id, documents.workspace_id, documents.name, folder.id as parent_document_id,
  documents."order", documents.created_at, documents.updated_at`;

interface Wanted {
  limit: number;
  offset: number;
  search?: string | undefined;
  /** Of this document and what lies below it alone. */
  within?: number | undefined;
  /** These alone. */
  ids?: number[] | undefined;
}

/** The documents of a workspace without their texts: folders first, so that a cut list still is a tree. */
export async function listDocuments(
  db: Database,
  workspaceId: string,
  userId: string,
  { limit, offset, search, within, ids }: Wanted,
): Promise<Document[]> {
  const own = await db.many<Document>(sql`
    select ${lightDocument} from ${withFolder('documents')}
    where documents.workspace_id = ${workspaceId} and documents.deleted_at is null
      ${search ? sql`and ${nameHolds(sql`documents.name`, search)}` : sql``}
      ${ids ? sql`and documents.id = any(${ids})` : sql``}
      ${within ? sql`and documents.id = any(${await subtreeOf(db, within)})` : sql``}
    order by documents.id in (
        select parent_document_id from documents
        where workspace_id = ${workspaceId} and parent_document_id is not null and deleted_at is null
      ) desc, documents.updated_at desc, documents.id desc
    limit ${limit} offset ${offset}`);
  const received = offset || search || within ? [] : await placedTrees(db, userId, workspaceId);
  const wanted = ids ? received.filter(({ id }) => ids.includes(id)) : received;
  const sharing = await sharedOut(db, workspaceId);
  const files = await filesByDocument(db, [...own, ...wanted]);
  return [...wanted, ...own].map((document) => ({
    ...document,
    ...sharing.get(document.id),
    document_files: files.get(document.id) ?? [],
  }));
}

async function filesByDocument(
  db: Database,
  documents: readonly Document[],
): Promise<Map<number, DocumentFile[]>> {
  const files = await db.many<DocumentFile & { document_id: number }>(sql`
    select id, document_id, workspace_id, file_name, file_url, file_path, mime_type, file_size,
      cropped_url, crop, created_at
    from document_files where document_id = any(${documents.map(({ id }) => id)}) order by id`);
  const byDocument = new Map<number, DocumentFile[]>();
  for (const file of files) {
    const siblings = byDocument.get(file.document_id);
    if (siblings) siblings.push(file);
    else byDocument.set(file.document_id, [file]);
  }
  return byDocument;
}
