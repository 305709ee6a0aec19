import { traducir } from '../../i18n';
import { duracionEnPalabras } from '../../records/durations';
import type { DesgloseDeTiempo } from '../../records/projectPanel';
import { desglose } from './projectStatus';
import styles from './widgets.module.css';

export interface TimeOfEntry extends Partial<DesgloseDeTiempo> {
  id: number | string;
  nombre: string;
  minutos: number;
}

/** In percent. */
const SHORTEST = 4;

/** The week's time, a bar for each entry. */
export function TimeSplitWidget({ reparto = [] }: { reparto?: readonly TimeOfEntry[] }) {
  if (reparto.length === 0) {
    return <p className={styles.quiet}>{traducir('Nada medido esta semana.')}</p>;
  }
  const most = Math.max(1, ...reparto.map(({ minutos }) => minutos));
  return (
    <ul className={styles.split}>
      {reparto.map(({ id, nombre, minutos, ...sources }) => (
        <li key={id} title={[nombre, desglose(sources)].filter(Boolean).join(': ')}>
          <span className={styles.name}>{nombre}</span>
          <i className={styles.bar}>
            <b style={{ width: `${Math.max(SHORTEST, (minutos / most) * 100)}%` }} />
          </i>
          <span className={styles.minutes}>{duracionEnPalabras(minutos)}</span>
        </li>
      ))}
    </ul>
  );
}
