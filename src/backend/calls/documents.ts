import type { Document } from '../../records/document';
import { callServerFunction } from '../caller';
import { notifyDataChanged } from '../dataChanged';
import { markOwnWrite, settleOwnWrite } from '../echo';
import { callForData, changesLists, type Token } from './request';

export async function getDocumentsWithAssociations(
  workspaceId: string,
  token?: Token,
  limit = 500,
  offset = 0,
  search?: string,
): Promise<{ documents: Document[] }> {
  const fields = { workspace_id: workspaceId, limit, offset, search: search || undefined };
  const list = await callForData<Document[]>(
    'get-documents-with-associations',
    fields,
    token,
    'GET',
  );
  return { documents: list || [] };
}

export async function createDocumentRequest(
  workspaceId: string,
  name: string,
  content = '',
  token?: Token,
  parentId?: number | null,
) {
  const fields = {
    workspace_id: workspaceId,
    name,
    content,
    parent_document_id: parentId || undefined,
  };
  const created = await callForData<Document>('create-document', fields, token);
  notifyDataChanged('document', workspaceId);
  return created;
}

/** Null as `parent_document_id` moves the document to the top. */
export type DocumentFields = Partial<
  Pick<Document, 'name' | 'content' | 'parent_document_id' | 'order'>
> & { date?: string };

/**
 * A change that shows in lists is announced. Any other is an own write: this page then ignores
 * the change feed's echo of it.
 */
export async function updateDocumentRequest(
  workspaceId: string,
  id: number,
  fields: DocumentFields,
  token?: Token,
) {
  const inLists = changesLists(fields);
  if (!inLists) markOwnWrite('documents', id);
  try {
    const body = { workspace_id: workspaceId, id, ...fields };
    const saved = await callForData<Document>('update-document', body, token, 'PUT');
    if (inLists) notifyDataChanged('document', workspaceId);
    return saved;
  } finally {
    if (!inLists) settleOwnWrite('documents', id);
  }
}

/** To the trash. */
export async function deleteDocumentRequest(workspaceId: string, id: number, token?: Token) {
  const fields = { workspace_id: workspaceId, id };
  const reply = await callServerFunction('delete-document', fields, token, 'DELETE');
  notifyDataChanged('document', workspaceId);
  return reply;
}
