import type { ReactNode } from 'react';
import { classes } from '../../ui/classes';
import styles from './templates.module.css';

interface TarjetaDeOpcionProps {
  titulo: ReactNode;
  ayuda?: ReactNode;
  /** Left out where pressing it chooses nothing. */
  elegida?: boolean | undefined;
  onElegir: () => void;
}

/** One of a few, with what it is about. */
export const TarjetaDeOpcion = ({ titulo, ayuda, elegida, onElegir }: TarjetaDeOpcionProps) => (
  <button
    type="button"
    aria-pressed={elegida}
    className={classes(styles.card, elegida && styles.chosen)}
    onClick={onElegir}
  >
    <strong>{titulo}</strong>
    {ayuda && <span className={styles.help}>{ayuda}</span>}
  </button>
);
