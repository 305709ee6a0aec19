import { updateCanvas } from '../../backend/calls/canvases';
import { openTypedText, type TypedText } from '../../backend/typedText';
import { mergeScenes } from '../../records/mergeScenes';
import type { BoardScene } from './types';

/** After the last stroke. Whoever draws on and on is saved in between. */
const QUIET_MS = 5_000;

const NOTHING: BoardScene = { elements: [], appState: {}, files: null };

const unite = (mine: BoardScene, _base: BoardScene, theirs: BoardScene): BoardScene =>
  mergeScenes(theirs, mine, Date.now());

/** Under which a board's unsaved changes are kept until the server has them. */
const keyOfBoard = (id: number | string) => `lienzo_${id}`;

/**
 * What this page changed on a board and the server doesn't have yet. The server unites it with what is
 * stored, so that only changes travel.
 */
export function openUnsavedChanges(
  workspaceId: string,
  id: number,
  getToken: () => string | null,
): TypedText<BoardScene> {
  const unsaved = openTypedText(keyOfBoard(id), NOTHING, unite);
  unsaved.saveWith(
    (content) =>
      updateCanvas(
        workspaceId,
        id,
        { content: { ...content, elements: [...content.elements] } },
        getToken(),
      ),
    QUIET_MS,
  );
  return unsaved;
}

/** Answers all that is unsaved now. */
export function addChanges(unsaved: TypedText<BoardScene>, changes: BoardScene): BoardScene {
  const all = unsaved.isUnsaved ? mergeScenes(unsaved.value, changes, Date.now()) : changes;
  // Colleagues wait for a picture until the server has it.
  unsaved.type(all, changes.files ? 0 : QUIET_MS);
  return all;
}
