import { traducir } from '../../i18n';
import { useCalendarData, useCalendarNow, useCalendarPlace } from '../contexts';
import { nombreCortoDelDia } from '../names';
import styles from './Week.module.css';

export function WeekDayHeader({ day }: { day: string }) {
  const { calendarSelectedDay, setCalendarSelectedDay } = useCalendarPlace();
  const { today } = useCalendarNow();
  const count = useCalendarData().tasksByDate.get(day)?.length ?? 0;
  return (
    <button
      type="button"
      className={styles.dayName}
      data-hoy={day === today ? '' : undefined}
      aria-current={day === today ? 'date' : undefined}
      aria-pressed={day === calendarSelectedDay}
      onClick={() => setCalendarSelectedDay(day)}
    >
      <span>{nombreCortoDelDia(day)}</span>
      <b>{Number(day.slice(8))}</b>
      {count > 0 && (
        <i title={traducir('{{n}} tareas', { n: count })} className={styles.badge}>
          {count}
        </i>
      )}
    </button>
  );
}
