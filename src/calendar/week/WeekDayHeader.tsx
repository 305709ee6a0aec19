/*
 * Heads a day's column with a button that selects the day, and shows its short name, its number
 * and how many tasks it has.
 */
import { traducir } from '../../i18n';
import { useCalendarData, useCalendarNow, useCalendarPlace } from '../contexts';
import { nombreCortoDelDia, nombreDelDia } from '../names';
import styles from './Week.module.css';

/**
 * The number is cut from the text of the day, from its ninth character on, and `Number` drops a
 * leading zero: '07' is shown as 7.
 */
export function WeekDayHeader({ day }: { day: string }) {
  const { calendarSelectedDay, setCalendarSelectedDay } = useCalendarPlace();
  const { today } = useCalendarNow();
  const count = useCalendarData().tasksByDate.get(day)?.length ?? 0;
  // Without tasks this is false, which both leaves it out of the label and hides the badge.
  const tasks = count > 0 && traducir(count === 1 ? '{{n}} tarea' : '{{n}} tareas', { n: count });
  return (
    <button
      type="button"
      className={styles.dayName}
      aria-label={[nombreDelDia(day), tasks].filter(Boolean).join(', ')}
      data-hoy={day === today ? '' : undefined}
      aria-current={day === today ? 'date' : undefined}
      aria-pressed={day === calendarSelectedDay}
      onClick={() => setCalendarSelectedDay(day)}
    >
      <span>{nombreCortoDelDia(day)}</span>
      <b>{Number(day.slice(8))}</b>
      {tasks && (
        <i title={tasks} className={styles.badge}>
          {count}
        </i>
      )}
    </button>
  );
}
