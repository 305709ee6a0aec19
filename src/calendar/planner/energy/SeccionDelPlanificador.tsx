import { type ReactNode, useId } from 'react';
import styles from './SeccionDelPlanificador.module.css';

interface SeccionProps {
  title: string;
  hint?: string;
  children: ReactNode;
}

/** A part of the planner under its title. The property "--tamano" around it enlarges its texts. */
export function SeccionDelPlanificador({ title, hint, children }: SeccionProps) {
  const titleId = useId();
  return (
    <section className={styles.section} aria-labelledby={titleId}>
      <div>
        <h3 id={titleId}>{title}</h3>
        {hint && <p>{hint}</p>}
      </div>
      {children}
    </section>
  );
}
