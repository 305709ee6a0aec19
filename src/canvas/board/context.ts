import type { CaptureUpdateAction } from '@excalidraw/excalidraw';
import { createContext, useContext } from 'react';
import type { CanvasRef } from '../../records/canvas';
import type { AppState, ExcalidrawElement, ExcalidrawImperativeAPI } from '../scene/types';
import type { MissingPictures } from './MissingPictures';

type Capture = (typeof CaptureUpdateAction)[keyof typeof CaptureUpdateAction];

export interface SceneChange {
  /** All elements of the scene, deleted ones included. */
  elements?: readonly ExcalidrawElement[];
  appState?: Partial<AppState>;
  /** Without it the person can undo the change: it is theirs. */
  capture?: Capture;
}

/** An open board, for the controls that lie over it. */
export interface Board {
  workspaceId: string;
  api: ExcalidrawImperativeAPI;
  /** The block that the drawing and its controls fill. */
  container: HTMLElement;
  pictures: MissingPictures;
  /** Otherwise the board only shows: whatever changes it does nothing. */
  canEdit: boolean;
  change(change: SceneChange): void;
  /** One notice at a time, over the board. */
  notify(kind: 'ok' | 'err', text: string, duration?: number): void;
  openRef(ref: CanvasRef): void;
  /** Where a place of the window lies in the scene. */
  toScene(clientX: number, clientY: number): { x: number; y: number };
  /** Where a place of the scene lies in the container, in its own pixels. */
  toContainer(x: number, y: number): { x: number; y: number };
  /** Where the container lies, in the page's own pixels. This asks no browser, which would lay out the page for it. */
  onPage(): { left: number; top: number; width: number; height: number };
}

export const BoardContext = createContext<Board | null>(null);

export function useBoard(): Board {
  const board = useContext(BoardContext);
  if (!board) throw new Error('No board around');
  return board;
}
