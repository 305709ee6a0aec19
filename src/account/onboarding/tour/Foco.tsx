import type { Box } from '../../../ui/floating';
import { LAYERS } from '../../../ui/layers';
import styles from './Foco.module.css';

/** Dims the page but for one box of it. It pulses where the person may act there. */
export const Foco = ({ spot, pulses }: { spot: Box; pulses: boolean }) => (
  <div className={styles.layer} style={{ zIndex: LAYERS.tourSpotlight }} aria-hidden="true">
    <div
      className={styles.box}
      data-pulses={pulses || undefined}
      style={{ left: spot.left, top: spot.top, width: spot.width, height: spot.height }}
    />
  </div>
);
