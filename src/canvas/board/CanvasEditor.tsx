import { Suspense } from 'react';
import { traducir } from '../../i18n';
import { lazyExport } from '../../ui/lazyWithReload';
import { Spinner } from '../../ui/Spinner';
import styles from './CanvasEditor.module.css';
import type { CanvasEditorProps } from './props';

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
