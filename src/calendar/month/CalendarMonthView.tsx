import { type RefObject, useEffect, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { useCalendarPlace } from '../contexts';
import { addMonths } from '../days';
import { LETRAS_DE_DIAS, nombreDelMes } from '../names';
import screen from '../screen/Calendar.module.css';
import { CalendarHeader } from '../screen/CalendarHeader';
import { DayTasksHoverList } from './DayTasksHoverList';
import styles from './Month.module.css';
import { MonthGrid } from './MonthGrid';
import { HoverContext, useHoveredDay } from './useHoveredDay';

/** The height of the row that stays at the top. */
const LETTERS = 31;

/** Four months under each other, the one before the calendar's first. */
export function CalendarMonthView() {
  const { calendarMonth, setCalendarMonth } = useCalendarPlace();
  const body = useRef<HTMLDivElement>(null);
  const months = [-1, 0, 1, 2].map((distance) => addMonths(calendarMonth, distance));
  const visible = useVisibleMonth(body, calendarMonth);
  const hover = useHoveredDay();

  const isFirst = useRef(true);
  useEffect(() => {
    const section = body.current?.querySelector<HTMLElement>(`[data-month="${calendarMonth}"]`);
    const top = (section?.offsetTop ?? 0) - LETTERS;
    body.current?.scrollTo({ top, behavior: isFirst.current ? 'instant' : 'smooth' });
    isFirst.current = false;
  }, [calendarMonth]);

  const name = nombreDelMes(visible);
  return (
    <>
      <CalendarHeader
        titulo={{ largo: name, corto: name.slice(0, 3), anio: visible.slice(0, 4) }}
        anterior={traducir('Mes anterior')}
        siguiente={traducir('Mes siguiente')}
        onMover={(distance) => setCalendarMonth(addMonths(calendarMonth, distance))}
      />
      <HoverContext value={hover}>
        <div ref={body} className={screen.sheet}>
          <div className={styles.letters} aria-hidden="true">
            {LETRAS_DE_DIAS.map((letter, day) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two days may have the same letter.
              <span key={day}>{letter}</span>
            ))}
          </div>
          {months.map((month) => (
            <MonthGrid key={month} month={month} />
          ))}
        </div>
        <DayTasksHoverList />
      </HoverContext>
    </>
  );
}

/** The month whose part is at the top of what scrolls. */
function useVisibleMonth(body: RefObject<HTMLElement | null>, month: string): string {
  const [visible, setVisible] = useState(month);
  // biome-ignore lint/correctness/useExhaustiveDependencies: around another month there are other ones.
  useEffect(() => {
    const root = body.current;
    if (!root) return;
    const seen = new Set<Element>();
    const observer = new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting } of entries) {
          if (isIntersecting) seen.add(target);
          else seen.delete(target);
        }
        const [top] = [...seen].sort(
          (a, b) => (a as HTMLElement).offsetTop - (b as HTMLElement).offsetTop,
        );
        if (top instanceof HTMLElement && top.dataset.month) setVisible(top.dataset.month);
      },
      { root, rootMargin: `-${LETTERS}px 0px 0px 0px`, threshold: 0.01 },
    );
    for (const section of root.querySelectorAll('[data-month]')) observer.observe(section);
    return () => observer.disconnect();
  }, [body, month]);
  return visible;
}
