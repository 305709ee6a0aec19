import { Suspense } from 'react';
import type { SaveState } from '../../backend/typedText';
import { traducir } from '../../i18n';
import type { Canvas, CanvasRef } from '../../records/canvas';
import { lazyExport } from '../../ui/lazyWithReload';
import { Spinner } from '../../ui/Spinner';
import styles from './CanvasEditor.module.css';

export interface CanvasEditorProps {
  /** With its scene: until that has been read nobody can draw. */
  canvas: Canvas;
  /** Of the workspace that is open, in which references are looked up. */
  workspaceId: string;
  canEdit: boolean;
  /** Hidden boards close what hangs over them. */
  isActive?: boolean;
  onSaveStateChange: (state: SaveState) => void;
  onOpenRef: (ref: CanvasRef) => void;
}

const OpenBoard = lazyExport('OpenBoard', () => import('./OpenBoard'));

/** One canvas, to draw on. Another one gets another editor. */
export function CanvasEditor(props: CanvasEditorProps) {
  return (
    <Suspense fallback={<LoadingCanvas />}>
      <OpenBoard key={props.canvas.id} {...props} />
    </Suspense>
  );
}

export const LoadingCanvas = () => (
  <div className={styles.loading}>
    <Spinner size="lg" label={traducir('Cargando canvas…')} />
  </div>
);
