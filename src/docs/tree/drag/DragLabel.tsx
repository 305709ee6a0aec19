import type { Ref } from 'react';
import { LAYERS } from '../../../ui/layers';
import { Portal } from '../../../ui/Portal';
import styles from './DragLabel.module.css';

/** The name of what is dragged, beside the pointer. */
export const DragLabel = ({ name, ref }: { name: string; ref: Ref<HTMLDivElement> }) => (
  <Portal>
    <div ref={ref} className={styles.label} style={{ zIndex: LAYERS.dragLabel }}>
      {name}
    </div>
  </Portal>
);
