import { traducir } from '../../i18n';
import type { DocumentFile } from '../../records/document';
import { authFetch, functionRequest, type ServerReply } from '../caller';
import { notifyDataChanged, trackBackendWrite } from '../dataChanged';
import { refreshAccessToken } from '../refresh';
import { msUntilExpiry, storedAccessToken } from '../tokens';
import { newPath, publicAddress } from './address';
import {
  deleteEditorAsset,
  refusal,
  storeObject,
  storeObjectWithProgress,
  typeOf,
} from './objects';

const MB = 1024 * 1024;
const NO_ROOM = 429;

/** What progress shows for a file that is sent, but not registered yet. */
const SENT = 90;

/** Stores what is dropped into a text, and files it under the text's document. */
export async function uploadDocumentFile(
  workspaceId: string | null | undefined,
  file: File,
  token: Token,
  maxBytes = 50 * MB,
  documentId?: number | null,
  onProgress?: (percent: number) => void,
): Promise<{ url: string; fileRecord: DocumentFile | null }> {
  if (file.size > maxBytes) {
    throw new Error(
      traducir('Archivo demasiado grande (máx {{max}} MB, recibido {{size}} MB)', {
        max: (maxBytes / MB).toFixed(0),
        size: (file.size / MB).toFixed(1),
      }),
    );
  }
  const bearer = await requireToken(token);
  const path = newPath(workspaceId, file.name);
  await storeObjectWithProgress(path, file, bearer, (share) =>
    onProgress?.(Math.round(share * SENT)),
  );
  const stored = { workspaceId, documentId, path, file };
  const fileRecord = documentId ? await registerOrKeep(stored, bearer) : null;
  onProgress?.(100);
  return { url: publicAddress(path), fileRecord };
}

/** Stores and registers a file. When it can't be registered, nothing of it stays. */
export async function uploadWorkspaceFile(
  workspaceId: string,
  file: File,
  token: Token,
  documentId?: number | null,
): Promise<DocumentFile> {
  const bearer = await requireToken(token);
  const path = newPath(workspaceId, file.name);
  trackBackendWrite('upload-workspace-file');
  await storeObject(path, file, bearer);
  const response = await register({ workspaceId, documentId, path, file }, bearer);
  if (!response.ok) {
    await deleteEditorAsset(path, bearer);
    throw await refusal(response, 'Register error');
  }
  const { data }: ServerReply<DocumentFile> = await response.json();
  notifyDataChanged('file', workspaceId);
  return data as DocumentFile;
}

export async function uploadCroppedImage(
  workspaceId: string | null | undefined,
  image: Blob,
  token?: Token,
): Promise<{ url: string; path: string }> {
  const bearer = await requireToken(token);
  const path = newPath(workspaceId, 'jpg');
  trackBackendWrite('upload-cropped-image');
  await storeObject(path, new Blob([image], { type: 'image/jpeg' }), bearer);
  return { url: publicAddress(path), path };
}

type Token = string | null | undefined;

/** A file is sent once: a token that has run out is renewed before, not after a refusal. */
async function requireToken(token: Token): Promise<string> {
  const bearer = token || storedAccessToken();
  if (!bearer) throw new Error('No authentication token available');
  if (msUntilExpiry(bearer) > 0) return bearer;
  return (await refreshAccessToken(bearer)) ?? bearer;
}

interface Stored {
  workspaceId: string | null | undefined;
  documentId: number | null | undefined;
  path: string;
  file: File;
}

/** The text shows the file also when it isn't listed; only one that has no room must go. */
async function registerOrKeep(stored: Stored, token: string): Promise<DocumentFile | null> {
  const response = await register(stored, token).catch((error: unknown) => {
    console.error('Error registering file:', error);
    return null;
  });
  if (!response) return null;
  if (response.status === NO_ROOM) {
    await deleteEditorAsset(stored.path, token);
    throw await refusal(response, 'Register error');
  }
  if (!response.ok) {
    console.error('Error registering file: HTTP', response.status);
    return null;
  }
  const { data }: ServerReply<DocumentFile> = await response.json();
  return data ?? null;
}

function register({ workspaceId, documentId, path, file }: Stored, token: string) {
  trackBackendWrite('register-document-file');
  const fields = {
    workspace_id: workspaceId,
    document_id: documentId || undefined,
    file_name: file.name,
    file_path: path,
    file_url: publicAddress(path),
    file_size: file.size,
    mime_type: typeOf(file),
  };
  const [url, request] = functionRequest('register-document-file', fields, 'POST');
  // The token may have run out while the file was being sent.
  return authFetch(url, token, request);
}
