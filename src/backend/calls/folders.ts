import { manageArtifact } from './artifacts';
import { moveCanvas } from './canvases';
import { updateWebClip } from './clips';
import { moveDocument } from './documents';
import { moveDocumentFile } from './files';
import { changeMeeting } from './recaps';
import type { Token } from './request';

type Move = (
  workspaceId: string,
  id: number,
  folderId: number | null,
  token: Token,
) => Promise<unknown>;

/** How each kind of item gets into another document, by its name in the tree. */
const MOVES: Record<string, Move> = {
  document: moveDocument,
  canvas: moveCanvas,
  recap: (_, id, parent_document_id, token) => changeMeeting(id, { parent_document_id }, token),
  file: (workspaceId, id, folderId, token) => moveDocumentFile(id, workspaceId, folderId, token),
  clip: (_, id, parent_document_id, token) => updateWebClip(id, { parent_document_id }, token),
  artifact: (workspaceId, id, document_id, token) =>
    manageArtifact(workspaceId, id, 'move', { document_id }, token),
};

export const sePuedeMoverACarpeta = (tipo: string): boolean => Object.hasOwn(MOVES, tipo);

/** Puts an item into a document, or with null loose at the top. */
export async function moverItemACarpeta(
  { tipo, id }: { tipo: string; id: number | string },
  folderId: number | string | null,
  workspaceId: string,
  token?: Token,
): Promise<void> {
  const move = sePuedeMoverACarpeta(tipo) ? MOVES[tipo] : undefined;
  if (!move) throw new Error(`A ${tipo} lies in no folder`);
  await move(workspaceId, Number(id), folderId === null ? null : Number(folderId), token);
}
