import type { Document } from '../../records/document';
import type { Meeting } from '../../records/meeting';

export interface RecapAccess {
  canEdit: boolean;
  /** The reader disposes of it: it is of a workspace in which they write. */
  isOwn: boolean;
  /** Others may have it open and write in it. */
  isTogether: boolean;
}

/** What somebody may do with a recap, and whether they are alone with it. */
export function accessTo(
  recap: Meeting,
  documents: readonly Document[],
  mayWrite: boolean,
): RecapAccess {
  const { shared, shared_permission, has_collaborators, parent_document_id } = recap;
  const folder = documents.find(({ id }) => String(id) === String(parent_document_id));
  const isFolderShared = folder?.shared || folder?.has_collaborators || folder?.collab_tree;
  const isOwn = !shared && mayWrite;
  return {
    isOwn,
    canEdit: shared ? shared_permission !== 'view' : isOwn,
    isTogether: Boolean(shared || has_collaborators || isFolderShared),
  };
}
