import { createCanvas, updateCanvas } from '../../backend/calls/canvases';
import type { Token } from '../../backend/calls/request';
import { traducir } from '../../i18n';
import type { Canvas } from '../../records/canvas';
import { importDiagramFile } from './importDiagram';

export { importDiagramFile };

/** A new canvas of a diagram that was made elsewhere. Nothing is made of one that can't be read. */
export async function canvasFromDiagram(
  workspaceId: string,
  file: File,
  parentId: number | null,
  token: Token,
): Promise<Canvas> {
  const { elements, files } = await importDiagramFile(file);
  const name = file.name.replace(/\.[^.]*$/, '') || traducir('Diagrama');
  const canvas = await createCanvas(workspaceId, name, token, parentId);
  if (!canvas) throw new Error('No canvas in the answer');
  const content = { elements, appState: {}, files };
  await updateCanvas(workspaceId, canvas.id, { content }, token);
  return canvas;
}
