import type { DocumentFile } from '../../records/document';
import type { CropRect } from '../../records/storage';
import { callServerFunction, ServerFunctionError } from '../caller';
import { notifyDataChanged } from '../dataChanged';
import type { RowId } from '../events';
import { callUntilAnswered } from '../untilAnswered';
import { sessionFetch, type Token } from './request';

/** The workspace's stored files, some of them, those of one folder, or those in no folder. */
export async function getAllFiles(
  workspaceId: string,
  token?: Token,
  {
    documentId,
    unorganized,
    ids,
  }: { documentId?: number | null; unorganized?: boolean; ids?: readonly RowId[] } = {},
) {
  const fields = {
    ids,
    workspace_id: workspaceId,
    unorganized: unorganized || undefined,
    document_id: (!unorganized && documentId) || undefined,
  };
  const reply = await sessionFetch('get-all-files', fields, token);
  return reply.data || [];
}

/** Null where there is none by this id any more. */
export const getFile = async (workspaceId: string, id: RowId, token?: Token) =>
  (await getAllFiles(workspaceId, token, { ids: [id] }))[0] ?? null;

export async function getDocumentFiles(documentId: number, workspaceId: string, token?: Token) {
  const fields = { document_id: documentId, workspace_id: workspaceId };
  const reply = await sessionFetch('get-document-files', fields, token);
  return reply.data || [];
}

type FileInfo = Partial<Pick<DocumentFile, 'file_name' | 'file_path' | 'file_url' | 'mime_type'>>;

/** A record for an object that is already stored, such as that of another file. */
export async function registerDocumentFile(
  workspaceId: string,
  documentId: number | null | undefined,
  file: FileInfo,
  token?: Token,
): Promise<DocumentFile> {
  const fields = {
    workspace_id: workspaceId,
    document_id: documentId || undefined,
    file_name: file.file_name || 'Archivo',
    file_path: file.file_path || file.file_url || '',
    file_url: file.file_url || '',
    mime_type: file.mime_type || 'application/octet-stream',
  };
  const reply = await callUntilAnswered('register-document-file', fields, token);
  notifyDataChanged('file', workspaceId);
  return reply.data || (reply as unknown as DocumentFile);
}

type FileId = DocumentFile['id'];

/** Without a document the file lies loose. */
export async function moveDocumentFile(
  fileId: FileId,
  workspaceId: string,
  documentId?: number | null,
  token?: Token,
) {
  const fields = { file_id: fileId, workspace_id: workspaceId, document_id: documentId ?? null };
  const reply = await callUntilAnswered('move-document-file', fields, token);
  notifyDataChanged('file', workspaceId);
  return reply;
}

export function renameDocumentFile(
  fileId: FileId,
  workspaceId: string,
  name: string,
  token?: Token,
) {
  const fields = { file_id: fileId, workspace_id: workspaceId, file_name: name };
  return callUntilAnswered('rename-document-file', fields, token);
}

/** One that is already gone counts as deleted. */
export async function deleteDocumentFile(
  fileId: FileId,
  workspaceId: string,
  token?: Token,
): Promise<void> {
  const fields = { file_id: fileId, workspace_id: workspaceId };
  await callUntilAnswered('delete-document-file', fields, token).catch((error) => {
    if (!(error instanceof ServerFunctionError && error.status === 404)) throw error;
  });
  notifyDataChanged('file', workspaceId);
}

/** Keeps which part of an image is shown, and where its cropped copy stands. */
export async function manageFileCropSet(
  fileId: FileId | null | undefined,
  workspaceId: string | null | undefined,
  crop: CropRect | null,
  token?: Token,
  croppedUrl?: string | null,
  croppedPath?: string | null,
): Promise<void> {
  if (!fileId || !workspaceId) return;
  const copy = { cropped_url: croppedUrl ?? null, cropped_path: croppedPath ?? null };
  const fields = { file_id: fileId, workspace_id: workspaceId, crop, ...copy };
  await callUntilAnswered('manage-file-crop', { action: 'set', ...fields }, token);
  notifyDataChanged('file', workspaceId);
}

type Crop = { crop: CropRect | null; croppedUrl: string | null };

/** An image whose crop can't be read is shown whole. */
export async function manageFileCropGet(
  fileId: FileId | null | undefined,
  workspaceId: string | null | undefined,
  token?: Token,
): Promise<Crop> {
  if (!fileId || !workspaceId) return { crop: null, croppedUrl: null };
  const fields = { action: 'get' as const, file_id: fileId, workspace_id: workspaceId };
  const reply = await callServerFunction('manage-file-crop', fields, token).catch(() => null);
  return { crop: reply?.crop ?? null, croppedUrl: reply?.cropped_url ?? null };
}
