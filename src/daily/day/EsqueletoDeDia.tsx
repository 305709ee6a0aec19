import { formatDayLong } from '../dates';
import dia from './Dia.module.css';
import encabezado from './EncabezadoDelDia.module.css';
import styles from './EsqueletoDeDia.module.css';

/** A day that is on its way. */
export const EsqueletoDeDia = ({ date }: { date: string }) => (
  <div className={dia.day} aria-busy="true">
    <div className={encabezado.header}>
      <div className={encabezado.date}>
        <h2>{formatDayLong(date)}</h2>
      </div>
    </div>
    <div className={styles.lines} aria-hidden="true">
      <i style={{ width: '100%' }} />
      <i style={{ width: '85%' }} />
      <i style={{ width: '70%' }} />
    </div>
  </div>
);
