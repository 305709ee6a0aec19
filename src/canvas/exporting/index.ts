import type { CanvasContent } from '../../records/canvas';
import { exportToBlob } from '../board/library';
import type { BinaryFiles, ExcalidrawElement } from '../scene/types';

/** A board as it looks, for where nobody can open it. */
export const pictureOfCanvas = ({ elements, appState, files }: CanvasContent): Promise<Blob> =>
  exportToBlob({
    elements: (elements as ExcalidrawElement[]).filter(({ isDeleted }) => !isDeleted),
    appState: { viewBackgroundColor: appState.viewBackgroundColor ?? '#ffffff' } as never,
    files: files as BinaryFiles | null,
    mimeType: 'image/png',
    exportPadding: 24,
  });
