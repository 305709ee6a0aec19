import { getCanvas, updateCanvas } from '../backend/calls/canvases';
import { saveClosedText } from '../backend/typedText';
import { openUnsavedChanges } from './scene/saving';

/** Saves what an earlier page left of a board that nobody has opened again, or of its name. */
export async function saveLeftText(key: string): Promise<void> {
  const [, title, number] = /^(?:lienzo|canvas(_title))_(\d+)$/.exec(key) ?? [];
  const id = Number(number);
  const canvas = id ? await getCanvas(id, null, []) : undefined;
  if (!canvas) return;
  const workspaceId = canvas.workspace_id;
  if (!title) return openUnsavedChanges(workspaceId, id, () => null).flush();
  await saveClosedText(key, {
    stored: canvas.name,
    save: async (typed) => {
      const name = typed.trim();
      if (name) await updateCanvas(workspaceId, id, { name });
    },
    merge: (mine) => mine,
  });
}
