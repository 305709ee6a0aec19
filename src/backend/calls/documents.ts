import type { CoeditedType, CollabState, SharedClaim } from '../../records/coediting';
import type { Document } from '../../records/document';
import type { PublishedArtifact, PublishedItem } from '../../records/publication';
import { callServerFunction, functionRequest, type ServerReply } from '../caller';
import type { Fields } from '../contract';
import { notifyDataChanged } from '../dataChanged';
import { markOwnWrite, settleOwnWrite } from '../echo';
import { type FromEditor, fromEditors } from '../editedTogether';
import type { RowId } from '../events';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, changeForData, changesLists, retryingFetch, type Token } from './request';

export async function getDocumentsWithAssociations(
  workspaceId: string,
  token?: Token,
  limit = 500,
  offset = 0,
  search?: string,
): Promise<{ documents: Document[] }> {
  const fields = { limit, offset, search: search || undefined };
  return { documents: await listDocuments(workspaceId, fields, token) };
}

/** The most that the server lists at once. */
const MOST = 10_000;

/** All of a workspace, however many there are. Nobody waits for the rest of a short list. */
export async function getAllDocuments(workspaceId: string, token?: Token): Promise<Document[]> {
  const all = new Map<number, Document>();
  for (let [limit, offset] = [500, 0]; ; [limit, offset] = [MOST, offset + limit]) {
    const { documents } = await getDocumentsWithAssociations(workspaceId, token, limit, offset);
    // One that was changed since the last page may come once more.
    for (const document of documents) if (!all.has(document.id)) all.set(document.id, document);
    if (documents.length < limit) return [...all.values()];
  }
}

/** A document and everything below it, as the server has it now. */
export const getDocumentsWithin = (workspaceId: string, id: number, token?: Token) =>
  listDocuments(workspaceId, { within: id, limit: MOST }, token);

/** Some of them, as the server has them now. */
export const getDocumentsByIds = (workspaceId: string, ids: readonly RowId[], token?: Token) =>
  listDocuments(workspaceId, { ids }, token);

const listDocuments = async (
  workspaceId: string,
  fields: Omit<Fields<'get-documents-with-associations'>, 'workspace_id'>,
  token: Token,
): Promise<Document[]> => {
  const body = { workspace_id: workspaceId, ...fields };
  return (await callForData('get-documents-with-associations', body, token, 'GET')) ?? [];
};

/** By their names and texts. */
export const searchWorkspaceContent = async (
  workspaceId: string,
  query: string,
  token?: Token,
  limit = 25,
) =>
  (await callForData(
    'search-documents',
    { workspace_id: workspaceId, q: query, limit },
    token,
    'GET',
  )) ?? [];

/** With its text, and without its `backups`. */
export const getDocument = (id: number, token?: Token) =>
  callForData('get-document', { id, backups: 0 }, token, 'GET');

/** The earlier texts of a document by their names. */
export const getDocumentBackups = async (id: number, token?: Token) =>
  (await callForData('get-document', { id }, token, 'GET'))?.backups;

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
  const data = await changeForData('create-document', fields, token);
  notifyDataChanged('document', workspaceId);
  return data;
}

/** Null as `parent_document_id` moves the document to the top. */
export type DocumentFields = Partial<
  Pick<Document, 'name' | 'content' | 'parent_document_id' | 'order'>
> & {
  /** A text that was on the screen until now stays among the versions. */
  keep_version?: string;
  /** The text of that moment is back, of which the server tells whoever wrote since. */
  back_to?: string;
  /** The text that was changed: where the document has another one by now, the server refuses. */
  base_hash?: string | undefined;
};

/**
 * A change that shows in lists is announced. Any other is an own write: this page then ignores
 * the change feed's echo of it.
 */
export const updateDocumentRequest = (
  workspaceId: string,
  id: number,
  fields: DocumentFields,
  token?: Token,
) => updateDocument(callUntilAnswered, workspaceId, id, fields, token);

/** The same for what is typed in an editor: whoever keeps it sends the newest text again. */
export function saveTypedDocument(
  workspaceId: string,
  id: number,
  fields: DocumentFields,
  token?: Token,
) {
  const shown = fromEditors(id, fields, { content: 'document' });
  return updateDocument(callServerFunction, workspaceId, id, { ...fields, ...shown }, token);
}

async function updateDocument(
  call: typeof callUntilAnswered,
  workspaceId: string,
  id: number,
  fields: DocumentFields & FromEditor,
  token: Token,
) {
  const inLists = changesLists(fields);
  if (!inLists) markOwnWrite('documents', id);
  try {
    const body = { workspace_id: workspaceId, id, ...fields };
    const { data } = await call('update-document', body, token, 'PUT');
    if (inLists) notifyDataChanged('document', workspaceId);
    return data;
  } finally {
    if (!inLists) settleOwnWrite('documents', id);
  }
}

/** Null moves it to the top. */
export const moveDocument = (
  workspaceId: string,
  id: number,
  parentId: number | null,
  token?: Token,
) => updateDocumentRequest(workspaceId, id, { parent_document_id: parentId }, token);

/** With everything that lies in it. */
export async function moveDocumentToWorkspace(
  id: number,
  workspaceId: string,
  token?: Token,
): Promise<void> {
  const fields = { tipo: 'document' as const, id, workspace_id: workspaceId };
  await callUntilAnswered('move-to-workspace', fields, token);
  notifyDataChanged(['document', 'meeting', 'canvas', 'file', 'clip']);
}

/** To the trash. */
export async function deleteDocumentRequest(workspaceId: string, id: number, token?: Token) {
  const fields = { workspace_id: workspaceId, id };
  const reply = await callUntilAnswered('delete-document', fields, token, 'DELETE');
  notifyDataChanged('document', workspaceId);
  return reply;
}

/** What the texts of the workspace's documents point to. Ids are texts. */
export const getDocumentReferences = (workspaceId: string, token?: Token) =>
  callServerFunction('get-document-references', { workspace_id: workspaceId }, token);

/** The entities that a document is filed under. */
export const getAssociatedInstances = async (documentId: number, token?: Token) =>
  (await retryingFetch('get-associated-instances', { document_id: documentId }, token)).data;

/** Of which kinds those are. */
export const getAssociatedClasses = async (documentId: number, token?: Token) =>
  (await retryingFetch('get-associated-classes', { document_id: documentId }, token)).data;

/** Places a document that somebody shared with the user in the user's own tree. */
export function manageDocumentCollaborators(
  documentId: number,
  parentId?: number | null,
  order?: number,
  token?: Token,
  workspaceId?: string | null,
) {
  const fields = {
    action: 'set_placement' as const,
    document_id: documentId,
    parent_document_id: parentId ?? null,
    order: order ?? 0,
    workspace_id: workspaceId ?? '',
  };
  return callUntilAnswered('manage-document-collaborators', fields, token);
}

/** A published item, or with an id another one of its tree. Needs no user. */
export async function getSharedDocument(
  slug: string,
  kind?: string | null,
  id?: number | string | null,
): Promise<ServerReply<unknown, PublishedItem> | { notFound: true }> {
  return published<PublishedItem>(id ? { slug, kind: kind || 'document', id } : { slug });
}

export const getSharedArtifact = (slug: string) =>
  published<PublishedArtifact>({ slug, kind: 'artifact' });

async function published<Item>(
  fields: Fields<'get-shared-document'>,
): Promise<ServerReply<unknown, Item> | { notFound: true }> {
  const response = await fetch(...functionRequest('get-shared-document', fields, 'GET'));
  if (response.status === 404) return { notFound: true };
  const reply = await response.json().catch(() => null);
  if (!response.ok) throw new Error(reply?.error || `Error ${response.status}`);
  return reply;
}

// The shared state of what several people edit at once

const documentYjs = async <Reply extends object>(
  action: string,
  entityId: number | string,
  token: Token,
  entityType: CoeditedType = 'document',
  more: object = {},
) => {
  const fields = { action, entity_type: entityType, entity_id: entityId, ...more };
  const reply = await callServerFunction('document-yjs', fields as Fields<'document-yjs'>, token);
  return reply as Partial<Reply>;
};

/** With `since`, a state's vector in base64, the reply has only what is missing there. */
export async function documentYjsGet(
  entityId: number | string,
  token?: Token,
  entityType?: CoeditedType,
  since?: string,
): Promise<CollabState> {
  const reply = await documentYjs<CollabState>('get', entityId, token, entityType, { since });
  return {
    state: reply.state || null,
    stale: Boolean(reply.stale),
    content: typeof reply.content === 'string' ? reply.content : null,
    ...(reply.read_only ? { read_only: true } : {}),
    ...(reply.outside === undefined ? {} : { outside: reply.outside, base: reply.base ?? '' }),
  };
}

export const getDocumentYjsState = async (
  entityId: number | string,
  token?: Token,
  entityType?: CoeditedType,
) => (await documentYjsGet(entityId, token, entityType)).state;

/** Asks to be the one client that fills an empty state from the stored text. */
export const documentYjsClaim = (
  entityId: number | string,
  token?: Token,
  entityType?: CoeditedType,
) => documentYjs<SharedClaim>('claim', entityId, token, entityType);

/** The whole state in base64; the server merges it into the stored one. */
export const documentYjsSave = (
  entityId: number | string,
  state: string,
  token?: Token,
  entityType?: CoeditedType,
) => documentYjs('save', entityId, token, entityType, { state });

/**
 * Begins the shared state under a claim, or brings in a text from outside. Only the first one to do
 * so is heard: `seeded`.
 */
export const documentYjsSeed = (
  entityId: number | string,
  seed: { state: string; claim?: number; outside?: number },
  token?: Token,
  entityType?: CoeditedType,
) => documentYjs<{ seeded: boolean }>('seed', entityId, token, entityType, seed);

/** Forgets it: the next editor begins from the stored text. */
export const documentYjsReset = (
  entityId: number | string,
  token?: Token,
  entityType?: CoeditedType,
) => documentYjs('reset', entityId, token, entityType);
