import './assetPath';
import '@excalidraw/excalidraw/index.css';

/** The drawing component. Large: only what is loaded with a board imports this. */
export * from '@excalidraw/excalidraw';
