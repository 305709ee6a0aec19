import type { ComponentProps, ReactNode } from 'react';
import { classes } from '../../classes';
import styles from './BotonDeOpcion.module.css';

interface BotonDeOpcionProps extends Omit<ComponentProps<'button'>, 'title' | 'onClick'> {
  activa: boolean;
  onElegir: () => void;
  titulo: ReactNode;
  detalle?: ReactNode;
}

/** A card to choose, with a round mark that tells whether it is chosen. */
export function BotonDeOpcion({
  activa,
  onElegir,
  titulo,
  detalle,
  className,
  ...rest
}: BotonDeOpcionProps) {
  const state = rest.role === 'radio' ? { 'aria-checked': activa } : { 'aria-pressed': activa };
  return (
    <button
      type="button"
      {...state}
      {...rest}
      className={classes(styles.option, activa && styles.chosen, className)}
      onClick={onElegir}
    >
      <span className={styles.mark} />
      <span className={styles.texts}>
        <span className={styles.title}>{titulo}</span>
        {detalle && <span className={styles.detail}>{detalle}</span>}
      </span>
    </button>
  );
}
