import { sendWindowEvent } from '../../backend/windowEvents';

/** For whoever follows no list: the tour, and programs around the page. */
export function tellMade(workspaceId: string, made: { files: boolean; documents: boolean }): void {
  if (made.files) sendWindowEvent('qv:files-updated', { workspaceId });
  if (made.documents) sendWindowEvent('qv:documents-updated', { workspaceId });
}
