import { createRoot } from 'react-dom/client';
import { Excalidraw } from '../../../src/canvas/board/library';
import { initialScene } from '../../../src/canvas/scene/initialScene';
import type { CanvasContent } from '../../../src/records/canvas';

export interface Shown {
  content: CanvasContent;
  /** Where the board lies in the application's window. */
  place: { x: number; y: number; width: number; height: number };
}

const root = document.querySelector('#root') as HTMLElement;
const nothing = { elements: [], appState: {}, files: null };
/** As everybody begins to draw. */
const preferences = { objectsSnapModeEnabled: true, gridModeEnabled: true };

/** The bare component that boards are drawn with, as large as in the application. */
Object.assign(window, {
  show({ content, place: { x, y, width, height } }: Shown) {
    root.style.cssText = `position: fixed; left: ${x}px; top: ${y}px; width: ${width}px; height: ${height}px`;
    createRoot(root).render(
      <Excalidraw
        initialData={initialScene(content, nothing, preferences)}
        langCode="es-ES"
        theme="light"
      />,
    );
  },
});
