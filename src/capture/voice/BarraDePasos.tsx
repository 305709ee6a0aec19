import { COLOR_MARCA, degradeDeMarca } from '../../ui/colours';
import styles from './voice.module.css';

interface BarraDePasosProps {
  total: number;
  /** The step under way, counted from 0. */
  actual: number;
  colorVacio: string;
}

/** One segment a step: done, under way, still to come. */
export function BarraDePasos({ total, actual, colorVacio }: BarraDePasosProps) {
  const fill = (step: number) => {
    if (step < actual) return degradeDeMarca(90);
    return step === actual ? `${COLOR_MARCA}66` : colorVacio;
  };
  return (
    <span className={styles.steps} aria-hidden="true">
      {Array.from({ length: total }, (_, step) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the steps are their places.
        <i key={step} style={{ background: fill(step) }} />
      ))}
    </span>
  );
}
