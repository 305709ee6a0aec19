import { type CSSProperties, memo, useMemo } from 'react';
import { dayNumber } from '../../records/days';
import { type Eje, type Escala, lineasDeMes, xDeFecha } from './axis';
import styles from './Rejilla.module.css';

interface RejillaProps {
  eje: Eje;
  escala: Escala;
  hoy: string;
}

// The first day of the calendar's count was a Thursday.
const MONDAY = 4;
const SATURDAY = 2;

/** The days behind the lanes: weekends, where weeks and months begin, and today. */
export const Rejilla = memo(function Rejilla({ eje, escala, hoy }: RejillaProps) {
  const { desde, px } = eje;
  const months = useMemo(() => lineasDeMes(eje), [eje]);
  const first = dayNumber(desde) ?? 0;
  const until = (weekday: number) => (((weekday - first) % 7) + 7) % 7;
  const style = {
    '--px': `${px}px`,
    '--lunes': `${until(MONDAY) * px}px`,
    '--sabado': `${until(SATURDAY) * px}px`,
  } as CSSProperties;
  return (
    <div className={styles.rejilla} data-escala={escala} style={style} aria-hidden="true">
      {months.map(({ iso, x }) => (
        <i key={iso} className={styles.month} style={{ left: x }} />
      ))}
      <i className={styles.today} style={{ left: xDeFecha(hoy, eje) + px }} />
    </div>
  );
});
