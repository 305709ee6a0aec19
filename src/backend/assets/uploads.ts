import { traducir } from '../../i18n';
import type { DocumentFile } from '../../records/document';
import { ServerFunctionError } from '../caller';
import { notifyDataChanged, trackBackendWrite } from '../dataChanged';
import { refreshAccessToken } from '../refresh';
import { msUntilExpiry, storedAccessToken } from '../tokens';
import { callUntilAnswered, untilAnswered } from '../untilAnswered';
import { newPath, publicAddress } from './address';
import { deleteEditorAsset, storeObject, storeObjectWithProgress, typeOf } from './objects';

const MB = 1024 * 1024;
const NO_ROOM = 429;
const TAKEN = 409;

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
  const path = newPath(workspaceId, file.name);
  await store(file, token, (bearer) =>
    storeObjectWithProgress(path, file, bearer, (share) => onProgress?.(Math.round(share * SENT))),
  );
  const stored = { workspaceId, documentId, path, file };
  const fileRecord = documentId ? await registerOrKeep(stored, token) : null;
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
  const path = newPath(workspaceId, file.name);
  trackBackendWrite('upload-workspace-file');
  await store(file, token, (bearer) => storeObject(path, file, bearer));
  try {
    const { data } = await register({ workspaceId, documentId, path, file }, token);
    notifyDataChanged('file', workspaceId);
    return data as DocumentFile;
  } catch (error) {
    await deleteEditorAsset(path, await requireToken(token));
    throw error;
  }
}

export async function uploadCroppedImage(
  workspaceId: string | null | undefined,
  image: Blob,
  token?: Token,
): Promise<{ url: string; path: string }> {
  const path = newPath(workspaceId, 'jpg');
  trackBackendWrite('upload-cropped-image');
  const picture = new Blob([image], { type: 'image/jpeg' });
  await store(picture, token, (bearer) => storeObject(path, picture, bearer));
  return { url: publicAddress(path), path };
}

type Token = string | null | undefined;

/** Sends a file until the server answers. Where an answer was lost, the file is there already. */
async function store(
  file: Blob,
  token: Token,
  send: (bearer: string) => Promise<void>,
): Promise<void> {
  try {
    await untilAnswered(async () => {
      const bearer = await requireToken(token);
      // The browser says of a file that it can't read the same as of a server that is away.
      await requireReadable(file);
      await send(bearer);
    });
  } catch (error) {
    if (!(error instanceof ServerFunctionError && error.status === TAKEN)) throw error;
  }
}

async function requireReadable(file: Blob): Promise<void> {
  await file
    .slice(0, 1)
    .arrayBuffer()
    .catch(() => {
      throw new Error(
        traducir('No se puede leer: es una carpeta, o el archivo cambió mientras se subía.'),
      );
    });
}

/** A token that has run out is renewed before a file is sent, not after a refusal. */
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
async function registerOrKeep(stored: Stored, token: Token): Promise<DocumentFile | null> {
  try {
    return (await register(stored, token)).data ?? null;
  } catch (error) {
    if (error instanceof ServerFunctionError && error.status === NO_ROOM) {
      await deleteEditorAsset(stored.path, await requireToken(token));
      throw error;
    }
    console.error('Error registering file:', error);
    return null;
  }
}

async function register({ workspaceId, documentId, path, file }: Stored, token: Token) {
  const fields = {
    workspace_id: workspaceId ?? '',
    document_id: documentId || undefined,
    file_name: file.name,
    file_path: path,
    file_url: publicAddress(path),
    mime_type: typeOf(file),
  };
  try {
    return await callUntilAnswered('register-document-file', fields, token);
  } catch (error) {
    if (!(error instanceof ServerFunctionError) || error.data.error) throw error;
    const { status, data } = error;
    throw new ServerFunctionError(`Register error: HTTP ${status}`, status, data);
  }
}
