import { Link2 } from 'lucide-react';
import { traducir } from '../../i18n';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import styles from './DwellHint.module.css';
import { useDrag } from './dragState';

/** Tells what happens to a task that is held over an event. */
export function DwellHint() {
  const dwell = useDrag(({ evDwell }) => evDwell);
  if (!dwell) return null;
  return (
    <Portal>
      <div className={styles.hint} role="status" style={{ zIndex: LAYERS.dragLabel }}>
        <Link2 size={14} aria-hidden="true" />
        {dwell.ready
          ? traducir('Soltá: se hace durante')
          : traducir('Seguí acá para hacerla durante')}
        <b>{dwell.title}</b>
      </div>
    </Portal>
  );
}
