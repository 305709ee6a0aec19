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
  const save = (scene: BoardScene) => {
    const content = { ...scene, elements: [...scene.elements] };
    return updateCanvas(workspaceId, id, { content }, getToken());
  };
  unsaved.saveWith(async ({ files, ...scene }) => {
    const [first = null, ...others] = inPortions(files);
    // The server lets go of pictures that nothing shows.
    await save({ ...scene, files: first });
    noteSent(first);
    for (const portion of others) {
      await save({ ...NOTHING, files: portion });
      noteSent(portion);
    }
  }, QUIET_MS);
  return unsaved;
}

type Pictures = Record<string, unknown>;

/** In letters. The server refuses what is far larger, and on a slow line it would never arrive in time. */
const AT_ONCE = 4_000_000;

/** The server has them, though other changes that were saved with them are still on their way. */
const sent = new WeakSet<object>();

const noteSent = (pictures: Pictures | null) => {
  for (const picture of Object.values(pictures ?? {})) sent.add(picture as object);
};

function inPortions(pictures: Pictures | null): Pictures[] {
  const portions: Pictures[] = [];
  let room = 0;
  for (const [id, picture] of Object.entries(pictures ?? {})) {
    if (sent.has(picture as object)) continue;
    const size = JSON.stringify(picture).length;
    if (size > room) {
      portions.push({});
      room = AT_ONCE;
    }
    Object.assign(portions.at(-1) ?? {}, { [id]: picture });
    room -= size;
  }
  return portions;
}

/** Answers all that is unsaved now. */
export function addChanges(unsaved: TypedText<BoardScene>, changes: BoardScene): BoardScene {
  const all = unsaved.isUnsaved ? mergeScenes(unsaved.value, changes, Date.now()) : changes;
  // Colleagues wait for a picture until the server has it.
  unsaved.type(all, changes.files ? 0 : QUIET_MS);
  return all;
}
