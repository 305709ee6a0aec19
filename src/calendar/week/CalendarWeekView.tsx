import { useLayoutEffect, useRef } from 'react';
import { escribirFecha, idiomaActual, traducir } from '../../i18n';
import { addDays } from '../../records/days';
import { dosCifras } from '../../records/durations';
import { classes } from '../../ui/classes';
import { useCalendarPlace } from '../contexts';
import { weekOf } from '../days';
import { usePlanner } from '../planner/context';
import { PlannerRail } from '../planner/grid/PlannerMarks';
import screen from '../screen/Calendar.module.css';
import { CalendarHeader } from '../screen/CalendarHeader';
import { AllDayCell } from './AllDayCell';
import { ALTO_DE_HORA } from './geometry';
import styles from './Week.module.css';
import { WeekDayColumn } from './WeekDayColumn';
import { WeekDayHeader } from './WeekDayHeader';

/** Half of the label stands above its line. */
const LABEL = 8;

const HOURS = Array.from({ length: 23 }, (_, hour) => hour + 1);

/** Seven days, hour by hour. */
export function CalendarWeekView() {
  const { calendarWeek, setCalendarWeek, calendarSelectedDay, topHour } = useCalendarPlace();
  const isPlanning = usePlanner().session !== null;
  const days = weekOf(calendarWeek);
  const body = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    body.current?.scrollTo({ top: topHour.hour * ALTO_DE_HORA - LABEL });
  }, [topHour]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another week has other columns.
  useLayoutEffect(() => {
    if (body.current) showDay(body.current, calendarSelectedDay);
  }, [calendarWeek, calendarSelectedDay]);
  return (
    <>
      <CalendarHeader
        titulo={tituloDeSemana(calendarWeek)}
        anterior={traducir('Semana anterior')}
        siguiente={traducir('Semana siguiente')}
        onMover={isPlanning ? null : (weeks) => setCalendarWeek(addDays(calendarWeek, 7 * weeks))}
      />
      <div
        ref={body}
        className={classes(screen.sheet, styles.week)}
        data-planificando={isPlanning ? '' : undefined}
      >
        <div className={styles.top}>
          <div className={styles.days}>
            <span />
            {days.map((day) => (
              <WeekDayHeader key={day} day={day} />
            ))}
          </div>
          <div className={styles.allDay}>
            <span className={styles.gutter}>{traducir('Día')}</span>
            {days.map((day) => (
              <AllDayCell key={day} day={day} />
            ))}
          </div>
        </div>
        <div className={styles.grid}>
          <div className={styles.hours} aria-hidden="true">
            {isPlanning && <PlannerRail />}
            {HOURS.map((hour) => (
              <span key={hour} style={{ top: hour * ALTO_DE_HORA }}>
                {`${dosCifras(hour)}:00`}
              </span>
            ))}
          </div>
          {days.map((day) => (
            <WeekDayColumn key={day} day={day} />
          ))}
        </div>
      </div>
    </>
  );
}

/** Where a few days fill the screen, the chosen one is among them. */
function showDay(week: HTMLElement, day: string) {
  const column = week.querySelector<HTMLElement>(`[data-dia="${day}"]`);
  const { offsetLeft = 0, offsetWidth = 0 } = column ?? {};
  const hours = column?.parentElement?.firstElementChild;
  const first = offsetLeft - (hours?.clientWidth ?? 0);
  const last = offsetLeft + offsetWidth - week.clientWidth;
  if (week.scrollLeft > first || week.scrollLeft < last) week.scrollLeft = first;
}

/** "1 – 7 mar", or with both months; the year stands apart. */
function tituloDeSemana(monday: string) {
  const sunday = addDays(monday, 6);
  const write = (day: string) => escribirFecha(day, { day: 'numeric', month: 'short' }) ?? '';
  const isOneMonth = monday.slice(0, 7) === sunday.slice(0, 7);
  const inNumbers = (day: string) => escribirFecha(day, { day: 'numeric', month: 'numeric' });
  return {
    largo: `${write(monday)} – ${write(sunday)}`,
    // "4–10 ene" and "28/12–3/1", "Jan 4–10" and "Dec 28–Jan 3"
    corto: !isOneMonth
      ? `${inNumbers(monday)}–${inNumbers(sunday)}`
      : idiomaActual() === 'es'
        ? `${Number(monday.slice(8))}–${write(sunday)}`
        : `${write(monday)}–${Number(sunday.slice(8))}`,
    anio: sunday.slice(0, 4),
  };
}
