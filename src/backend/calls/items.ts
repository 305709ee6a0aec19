import type { RowId } from '../events';
import { manageArtifact } from './artifacts';
import { deleteCanvas, updateCanvas } from './canvases';
import { deleteWebClip, updateWebClip } from './clips';
import { deleteDocumentRequest, updateDocumentRequest } from './documents';
import { deleteDocumentFile, renameDocumentFile } from './files';
import { changeMeeting, deleteMeeting } from './recaps';
import { callForData, type Token } from './request';

/** Anything that lies in a document. Each kind is numbered apart. */
interface Item {
  type: 'document' | 'recap' | 'canvas' | 'clip' | 'file' | 'artifact';
  id: number | string;
}

/**
 * The person's workspaces in which it is to be found; the one that it belongs to comes first. An entity is asked for by
 * its name.
 */
export const getItemWorkspaces = (
  tipo: 'document' | 'recap' | 'clip' | 'workstream' | 'entidad',
  id: RowId,
  token?: Token,
): Promise<string[]> =>
  callForData(
    'get-item-workspaces',
    tipo === 'entidad' ? { tipo, id: String(id) } : { tipo, id: Number(id) },
    token,
    'GET',
  );

export function renameItem(
  { type, id }: Item,
  name: string,
  workspaceId: string,
  token?: Token,
): Promise<unknown> {
  switch (type) {
    case 'document':
      return updateDocumentRequest(workspaceId, Number(id), { name }, token);
    case 'canvas':
      return updateCanvas(workspaceId, Number(id), { name }, token);
    case 'recap':
      return changeMeeting(id, { name }, token);
    case 'clip':
      return updateWebClip(id, { title: name }, token);
    case 'file':
      return renameDocumentFile(id, workspaceId, name, token);
    case 'artifact':
      return manageArtifact(workspaceId, id, 'rename', { name }, token);
  }
}

/** To the trash, where there is one for it. */
export function deleteItem(
  { type, id }: Item,
  workspaceId: string,
  token?: Token,
): Promise<unknown> {
  switch (type) {
    case 'document':
      return deleteDocumentRequest(workspaceId, Number(id), token);
    case 'canvas':
      return deleteCanvas(workspaceId, Number(id), token);
    case 'recap':
      return deleteMeeting(id, token);
    case 'clip':
      return deleteWebClip(id, token);
    case 'file':
      return deleteDocumentFile(id, workspaceId, token);
    case 'artifact':
      return manageArtifact(workspaceId, id, 'delete', {}, token);
  }
}
