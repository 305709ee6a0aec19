import type { ComponentProps } from 'react';
import { EstadoVacio } from '../../ui/kit';
import styles from './PaneNotice.module.css';

/** In the middle of where an item would be shown. */
export const PaneNotice = (props: ComponentProps<typeof EstadoVacio>) => (
  <div className={styles.middle}>
    <EstadoVacio {...props} />
  </div>
);
