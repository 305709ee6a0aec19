import { useDeferredValue, useMemo } from 'react';
import { traducir } from '../../i18n';
import { textoPlano } from '../../records/lines/noteText';
import { useDay, useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { useOrden } from './extensions';
import { NavegacionDeDias } from './NavegacionDeDias';
import styles from './PieDelDia.module.css';
import { SugerenciaDeOrden } from './SugerenciaDeOrden';

interface PieDelDiaProps {
  day: DayNote;
  isFocused: boolean;
}

/** How much was written, and what may come next. */
export function PieDelDia({ day, isFocused }: PieDelDiaProps) {
  const orden = useOrden();
  const isClosed = useDayFact(day, ({ closed_at }) => Boolean(closed_at));
  const isOffered = orden?.sugerencia?.date === day.date && !isClosed;
  return (
    <footer className={styles.footer}>
      <Cuenta day={day} />
      {isOffered && <SugerenciaDeOrden orden={orden} />}
      {isFocused && <NavegacionDeDias date={day.date} />}
    </footer>
  );
}

function Cuenta({ day }: { day: DayNote }) {
  const content = useDeferredValue(useDay(day).content);
  const text = useMemo(() => textoPlano(content).trim(), [content]);
  if (!text) return null;
  return (
    <span>
      {text.length} {traducir('caracteres')} · {text.split(/\s+/).length} {traducir('palabras')}
    </span>
  );
}
