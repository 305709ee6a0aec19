import { CalendarDays, Maximize2, Minimize2 } from 'lucide-react';
import { traducir } from '../../i18n';
import { SaveStatusPill } from '../../items/header';
import { IconButton } from '../../ui/Button';
import { Spinner } from '../../ui/Spinner';
import { formatDayLong, openDayInCalendar } from '../dates';
import { useDailyScreen, useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import styles from './EncabezadoDelDia.module.css';

interface EncabezadoDelDiaProps {
  day: DayNote;
  isFocused: boolean;
}

/** Which day it is, whether its note is safe, and where to go from it. */
export function EncabezadoDelDia({ day, isFocused }: EncabezadoDelDiaProps) {
  const { setFocusDate } = useDailyScreen();
  const isClosed = useDayFact(day, ({ closed_at }) => Boolean(closed_at));
  const saveState = useDayFact(day, (view) => view.saveState);
  const isSyncing = useDayFact(day, (view) => view.isSyncing);
  return (
    <header className={styles.header}>
      <h2 className={styles.date}>
        {formatDayLong(day.date)}
        {isClosed && <span className={styles.closed}>{traducir('✓ CERRADO')}</span>}
      </h2>
      <SaveStatusPill state={saveState} />
      {saveState === 'idle' && isSyncing && (
        <span className={styles.syncing}>
          <Spinner size="xs" color="current" />
        </span>
      )}
      <div className={styles.end}>
        {!isFocused && (
          <IconButton
            size="sm"
            label={traducir('Ver este día en el calendario')}
            onClick={() => openDayInCalendar(day.date)}
          >
            <CalendarDays size={15} />
          </IconButton>
        )}
        <IconButton
          size="sm"
          label={isFocused ? traducir('Salir del modo foco') : traducir('Ver sólo este día')}
          onClick={() => setFocusDate(isFocused ? null : day.date)}
        >
          {isFocused ? <Minimize2 size={15} /> : <Maximize2 size={15} />}
        </IconButton>
      </div>
    </header>
  );
}
