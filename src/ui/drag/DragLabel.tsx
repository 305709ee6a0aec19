import type { Ref } from 'react';
import { getCssZoom } from '../../platform/detect';
import { LAYERS } from '../layers';
import { Portal } from '../Portal';
import styles from './DragLabel.module.css';
import type { Point } from './pointerDrag';

/** The name of what is dragged, beside the pointer. */
export const DragLabel = ({ name, ref }: { name: string; ref: Ref<HTMLDivElement> }) => (
  <Portal>
    <div ref={ref} className={styles.label} style={{ zIndex: LAYERS.dragLabel }}>
      {name}
    </div>
  </Portal>
);

export function placeDragLabel(label: HTMLElement | null, at: Point): void {
  const zoom = getCssZoom();
  const [x, y] = [at.x / zoom + 14, at.y / zoom - 10];
  label?.style.setProperty('transform', `translate(${x}px, ${y}px) rotate(-1.5deg)`);
}
