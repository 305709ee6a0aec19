import { traducir } from '../../i18n';
import styles from './ConnectionSteps.module.css';

/** Where someone stands who came from an outside AI client. */
export function ConnectionSteps() {
  const steps = [traducir('Tu cuenta'), traducir('Autorizar'), traducir('Listo')];
  return (
    <ol className={styles.steps} aria-label={traducir('Cómo se conecta')}>
      {steps.map((step, i) => (
        <li key={step} aria-current={i === 0 ? 'step' : undefined}>
          {step}
        </li>
      ))}
    </ol>
  );
}
