import styles from './recorder.module.css';

/** Something goes on: listening, looking. */
export const PuntosAnimados = ({ color }: { color: string }) => (
  <span className={styles.dots} style={{ color }} data-progress="" aria-hidden="true">
    <i />
    <i />
    <i />
  </span>
);
