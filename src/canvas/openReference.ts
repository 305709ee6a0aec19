import { sendWindowEvent } from '../backend/windowEvents';
import type { CanvasRef } from '../records/canvas';

/** Opens what a card stands for beside the board, in a tab of the documents. */
export function openReference({ refType, id, title: name, url, mime }: CanvasRef) {
  switch (refType) {
    case 'document':
      return sendWindowEvent('qv:open-document', { documentId: id });
    case 'canvas':
      return sendWindowEvent('qv:open-canvas', { canvasId: id });
    case 'recap':
      return sendWindowEvent('qv:open-recap', { recapId: id });
    case 'file':
      return sendWindowEvent('qv:open-file', {
        fileId: id,
        name,
        ...(url && { url }),
        ...(mime && { mime }),
      });
  }
}
