import { useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { textoPlano } from '../../records/lines/noteText';
import { useDayFact } from '../screen/context';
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

const RESTING_MS = 400;

const wordsOf = (day: DayNote) => textoPlano(day.getView().content).trim();

/** Counted once the person rests: a long text takes longer than a letter may. */
function Cuenta({ day }: { day: DayNote }) {
  const [text, setText] = useState(() => wordsOf(day));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const follow = () => {
      clearTimeout(timer);
      timer = setTimeout(() => setText(wordsOf(day)), RESTING_MS);
    };
    follow();
    const stop = day.subscribe(follow);
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [day]);
  if (!text) return null;
  const words = text.split(/\s+/).length;
  return (
    <span>
      {text.length} {text.length === 1 ? traducir('carácter') : traducir('caracteres')} · {words}{' '}
      {words === 1 ? traducir('palabra') : traducir('palabras')}
    </span>
  );
}
