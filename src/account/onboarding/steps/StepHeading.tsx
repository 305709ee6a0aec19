import styles from './steps.module.css';

export function StepHeading({ titulo, linea }: { titulo: string; linea: string }) {
  return (
    <div className={styles.heading}>
      <h2>{titulo}</h2>
      <p>{linea}</p>
    </div>
  );
}
