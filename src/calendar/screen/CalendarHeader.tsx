import { ChevronLeft, ChevronRight } from 'lucide-react';
import { IconButton } from '../../ui/Button';
import { CalendarToolbar } from '../panel/CalendarToolbar';
import styles from './Calendar.module.css';

interface CalendarHeaderProps {
  titulo: { largo: string; corto: string; anio: string };
  anterior: string;
  siguiente: string;
  /** Null where it has to stay. */
  onMover: ((steps: 1 | -1) => void) | null;
}

/** What is shown, the ways to what lies beside it, and the toolbar. It grows shorter with its room. */
export function CalendarHeader({ titulo, anterior, siguiente, onMover }: CalendarHeaderProps) {
  const { largo, corto, anio } = titulo;
  return (
    <header className={styles.header}>
      <IconButton size="sm" label={anterior} disabled={!onMover} onClick={() => onMover?.(-1)}>
        <ChevronLeft size={16} />
      </IconButton>
      <h2 title={`${largo} ${anio}`}>
        <span className={styles.long}>{largo}</span>
        <span className={styles.short} aria-hidden="true">
          {corto}
        </span>{' '}
        <i>{anio}</i>
      </h2>
      <IconButton size="sm" label={siguiente} disabled={!onMover} onClick={() => onMover?.(1)}>
        <ChevronRight size={16} />
      </IconButton>
      <CalendarToolbar />
    </header>
  );
}
