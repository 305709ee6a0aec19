import { classes } from '../../../ui/classes';
import styles from './Progreso.module.css';

export function Progreso({ pct, className }: { pct: number; className?: string | undefined }) {
  return (
    <span
      role="progressbar"
      aria-valuenow={pct}
      aria-valuemin={0}
      aria-valuemax={100}
      className={classes(styles.track, className)}
    >
      <span className={styles.filled} style={{ width: `${pct}%` }} />
    </span>
  );
}
