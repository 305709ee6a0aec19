/*
 * Renders a stored board to a PNG. Deleted elements are dropped first, so that withNames looks up
 * no names for them; it then puts named boxes in place of cards. A board with no stored background
 * gets white.
 */
import type { CanvasContent } from '../../records/canvas';
import { exportToBlob } from '../board/library';
import type { BinaryFiles, ExcalidrawElement } from '../scene/types';
import { withNames } from './withNames';

/** A board as it looks, for where nobody can open it. */
export async function pictureOfCanvas(content: CanvasContent): Promise<Blob> {
  const { appState, files } = content;
  const elements = content.elements as ExcalidrawElement[];
  return exportToBlob({
    elements: (await withNames(elements.filter(({ isDeleted }) => !isDeleted))) as never,
    appState: { viewBackgroundColor: appState.viewBackgroundColor ?? '#ffffff' } as never,
    files: files as BinaryFiles | null,
    mimeType: 'image/png',
    exportPadding: 24,
  });
}
