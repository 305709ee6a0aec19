import { useDeferredValue, useMemo } from 'react';
import { traducir } from '../../i18n';
import { textoPlano } from '../../records/lines/noteText';
import { useDay } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import styles from './PieDelDia.module.css';

interface PieDelDiaProps {
  day: DayNote;
  isFocused: boolean;
}

/** How much was written. */
export function PieDelDia({ day }: PieDelDiaProps) {
  const content = useDeferredValue(useDay(day).content);
  const text = useMemo(() => textoPlano(content).trim(), [content]);
  return (
    <footer className={styles.footer}>
      {text && (
        <span>
          {text.length} {traducir('caracteres')} · {text.split(/\s+/).length} {traducir('palabras')}
        </span>
      )}
    </footer>
  );
}
