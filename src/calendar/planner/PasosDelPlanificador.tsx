import styles from './PasosDelPlanificador.module.css';

/** Choosing what fits the week, then placing it. */
export const PASOS_DEL_PLANIFICADOR: readonly string[] = ['elegir', 'ubicar'];

/** One small bar a step; nothing outside the steps. */
export function PasosDelPlanificador({ step, accent }: { step: string; accent: string }) {
  const current = PASOS_DEL_PLANIFICADOR.indexOf(step);
  if (current < 0) return null;
  return (
    <span className={styles.steps} aria-hidden="true">
      {PASOS_DEL_PLANIFICADOR.map((paso, index) => (
        <i
          key={paso}
          data-current={index === current || undefined}
          style={{ background: colourOf(index - current, accent) }}
        />
      ))}
    </span>
  );
}

function colourOf(distance: number, accent: string): string {
  if (distance > 0) return 'var(--border-primary)';
  return distance === 0 ? accent : `${accent}66`;
}
