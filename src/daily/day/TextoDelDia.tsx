import { useMemo } from 'react';
import { linesOfContent } from '../../records/plainText';
import { useDay, useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { EditorDelDia } from './EditorDelDia';
import { useOrden } from './extensions';
import { ResultadoDeRefactor } from './ResultadoDeRefactor';
import styles from './TextoDelDia.module.css';

interface TextoDelDiaProps {
  day: DayNote;
  /** Somebody may be about to see it. */
  isNear: boolean;
}

/** The note: in an editor where that is worth it, else its words alone. Sixty editors take their time. */
export function TextoDelDia({ day, isNear }: TextoDelDiaProps) {
  const isClosed = useDayFact(day, ({ closed_at }) => Boolean(closed_at));
  const orden = useOrden();
  if (orden?.refactor?.date === day.date) {
    return <ResultadoDeRefactor refactor={orden.refactor} orden={orden} />;
  }
  if (!isNear) return <Palabras day={day} />;
  return <EditorDelDia key={isClosed ? 'closed' : 'open'} day={day} isClosed={isClosed} />;
}

function Palabras({ day }: { day: DayNote }) {
  const { content } = useDay(day);
  const lines = useMemo(() => linesOfContent(content), [content]);
  return <div className={styles.words}>{lines.join('\n')}</div>;
}
