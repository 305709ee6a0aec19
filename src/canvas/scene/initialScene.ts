import type { ExcalidrawInitialDataState } from '@excalidraw/excalidraw/types';
import type { CanvasContent } from '../../records/canvas';
import { mergeElements } from '../../records/mergeScenes';
import { CANVAS_DEFAULT_APP_STATE, drawingDefaults, stripTransientAppState } from './appState';
import { asCard, isReference } from './references';
import type { BoardScene, ExcalidrawElement } from './types';

/** What a board begins with: what is stored, with what this device has and the server doesn't yet. */
export function initialScene(
  stored: CanvasContent | null | undefined,
  unsaved: BoardScene,
  own: Record<string, unknown>,
): ExcalidrawInitialDataState {
  const elements = mergeElements((stored?.elements ?? []) as ExcalidrawElement[], unsaved.elements);
  const state = stripTransientAppState({ ...stored?.appState, ...unsaved.appState });
  return {
    elements: elements.map((element) => (isReference(element) ? asCard(element) : element)),
    appState: {
      ...CANVAS_DEFAULT_APP_STATE,
      ...state,
      ...(stored && drawingDefaults(state)),
      ...own,
      collaborators: new Map(),
      isBindingEnabled: true,
    },
    files: { ...stored?.files, ...unsaved.files } as ExcalidrawInitialDataState['files'],
  };
}
