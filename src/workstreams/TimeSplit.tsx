import { desglose } from '../entities/projectStatus/projectStatus';
import { traducir } from '../i18n';
import { duracionEnPalabras } from '../records/durations';
import type { EntradaDelPanel } from '../records/projectPanel';
import { claveDeEntrada, nombreDeEntrada } from './entries';
import styles from './Workstreams.module.css';

const SHORTEST = 4;

/** The week's time, a bar for each project. */
export function TimeSplit({ entries }: { entries: readonly EntradaDelPanel[] }) {
  if (entries.length === 0) {
    return <p className={styles.quiet}>{traducir('Nada medido esta semana.')}</p>;
  }
  const most = Math.max(1, ...entries.map(({ dedicacion_7d = 0 }) => dedicacion_7d));
  return (
    <ul className={styles.split}>
      {entries.map((entry) => {
        const { dedicacion_7d: minutes = 0, desglose_30d } = entry;
        const width = Math.max(SHORTEST, (minutes / most) * 100);
        const name = nombreDeEntrada(entry);
        return (
          <li
            key={claveDeEntrada(entry)}
            title={desglose_30d ? `${name}: ${desglose(desglose_30d)}` : name}
          >
            <span className={styles.name}>{name}</span>
            <i className={styles.bar}>
              <b style={{ width: `${width}%` }} />
            </i>
            <span className={styles.minutes}>{duracionEnPalabras(minutes)}</span>
          </li>
        );
      })}
    </ul>
  );
}
