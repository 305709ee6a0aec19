import { ChevronLeft, ChevronRight } from 'lucide-react';
import { useSyncExternalStore } from 'react';
import { traducir } from '../../i18n';
import { addDays, isoDay } from '../../records/days';
import { IconButton } from '../../ui/Button';
import { isWeekend } from '../dates';
import { useDailyScreen } from '../screen/context';
import styles from './PieDelDia.module.css';

/** From one day to the next while there is only one on the screen. */
export function NavegacionDeDias({ date }: { date: string }) {
  const { store, hideWeekends, goToDate } = useDailyScreen();
  const { days } = useSyncExternalStore(store.subscribe, store.getView);
  const isShown = (day: string) => !hideWeekends || !isWeekend(day) || day === isoDay();
  const shown = days.map((day) => day.date).filter(isShown);
  const newer = shown.findLast((day) => day > date);
  const older = shown.find((day) => day < date) ?? addDays(date, -1);
  return (
    <nav className={styles.navigation} aria-label={traducir('navegar días')}>
      <span>{traducir('navegar días')}</span>
      <IconButton
        size="sm"
        label={traducir('Día más antiguo')}
        onClick={() => void goToDate(older, { expand: true })}
      >
        <ChevronLeft size={15} />
      </IconButton>
      <IconButton
        size="sm"
        label={traducir('Día más reciente')}
        disabled={!newer}
        onClick={() => newer && void goToDate(newer, { expand: true })}
      >
        <ChevronRight size={15} />
      </IconButton>
    </nav>
  );
}
