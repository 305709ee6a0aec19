import { getCanvas } from '../backend/calls/canvases';
import { openUnsavedChanges } from './scene/saving';

/** Saves what an earlier page left of a board that nobody has opened again. */
export async function saveLeftText(key: string): Promise<void> {
  const id = Number(key.split('_')[1]);
  const canvas = await getCanvas(id);
  if (canvas) await openUnsavedChanges(canvas.workspace_id, id, () => null).flush();
}
