import styles from './PistaDeTecla.module.css';

/** The digit that leads to an entry, while the command key waits for one. */
export function PistaDeTecla({ tecla }: { tecla: string | undefined }) {
  if (!tecla) return null;
  return (
    <span className={styles.hint} aria-hidden="true">
      {tecla}
    </span>
  );
}
