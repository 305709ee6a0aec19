import type { SaveState } from '../../backend/typedText';
import type { Canvas, CanvasRef } from '../../records/canvas';

export interface CanvasEditorProps {
  /** With its scene: until that has been read nobody can draw. */
  canvas: Canvas;
  /** Of the workspace that is open, in which references are looked up. */
  workspaceId: string;
  canEdit: boolean;
  /** Nobody draws on then. What somebody is just writing is kept all the same. */
  isGone: boolean;
  /** Hidden boards close what hangs over them. */
  isActive?: boolean;
  /** Once it is loaded, for its keys. Not from somebody who is naming the canvas. */
  takesFocus: boolean;
  onSaveStateChange: (state: SaveState) => void;
  onOpenRef: (ref: CanvasRef) => void;
}
