import type { ExcalidrawElement } from '@excalidraw/excalidraw/element/types';
import type { Scene } from '../../records/mergeScenes';

export type {
  ExcalidrawElement,
  ExcalidrawTextElement,
} from '@excalidraw/excalidraw/element/types';
export type {
  AppState,
  BinaryFileData,
  BinaryFiles,
  ExcalidrawImperativeAPI,
} from '@excalidraw/excalidraw/types';

/** A stored scene, or what somebody changed in one. */
export type BoardScene = Scene<ExcalidrawElement>;
