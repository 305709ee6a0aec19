import { AudioLines, Check } from 'lucide-react';
import type { MouseEvent } from 'react';
import { traducir } from '../../i18n';
import { CalendarTaskChip } from '../chips/CalendarTaskChip';
import { EventChip } from '../chips/EventChip';
import { GhostChip } from '../chips/ghosts';
import { NewButtons } from '../chips/NewButtons';
import { useCalendarData, useCalendarNow, useCalendarPlace, useLayersShown } from '../contexts';
import { useDrag } from '../gestures/dragState';
import { useTaskDrops } from '../gestures/useTaskDrops';
import { nombreDelDia } from '../names';
import styles from './Month.module.css';
import { useHover } from './useHoveredDay';

const MOST = 3;
const MOST_EVENTS = 2;
const MOST_GHOSTS = 2;

/** A day of a month: what has room of its events and tasks, and how much there is besides. */
export function DayCell({ day }: { day: string }) {
  const data = useCalendarData();
  const { recapsVisible } = useLayersShown();
  const { calendarSelectedDay, setCalendarSelectedDay } = useCalendarPlace();
  const { today } = useCalendarNow();
  const drops = useTaskDrops();
  const hover = useHover();
  const isOver = useDrag(({ overDay }) => overDay === day);

  const events = data.eventsByDate.get(day) ?? [];
  const tasks = data.tasksByDate.get(day) ?? [];
  const ghosts = data.ghostByDate.get(day) ?? [];
  const recaps = recapsVisible ? (data.recapsByDate.get(day)?.length ?? 0) : 0;
  const shownTasks = tasks.slice(0, Math.max(0, MOST - events.length));
  const left = Math.max(0, events.length - MOST_EVENTS) + tasks.length - shownTasks.length;

  const select = ({ target, currentTarget }: MouseEvent) => {
    if (target === currentTarget) setCalendarSelectedDay(day);
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a day is no part of a form.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the number of the day does the same.
    <div
      role="group"
      aria-label={nombreDelDia(day)}
      className={styles.day}
      data-hoy={day === today ? '' : undefined}
      data-elegido={day === calendarSelectedDay ? '' : undefined}
      data-sobre={isOver ? '' : undefined}
      onClick={select}
      onMouseEnter={({ currentTarget }) =>
        hover.enter(tasks.length > MOST ? { day, tasks, cell: currentTarget } : null)
      }
      onMouseLeave={hover.leave}
      {...drops.day(day)}
    >
      <div className={styles.head}>
        <button
          type="button"
          className={styles.number}
          aria-label={nombreDelDia(day)}
          aria-current={day === today ? 'date' : undefined}
          onClick={() => setCalendarSelectedDay(day)}
        >
          {Number(day.slice(8))}
        </button>
        {data.calClosedDays.has(day) && (
          <Check size={12} className={styles.closed} aria-label={traducir('Día cerrado')}>
            <title>{traducir('Día cerrado')}</title>
          </Check>
        )}
        {recaps > 0 && (
          <span className={styles.recaps} title={textoDeRecaps(recaps)}>
            <AudioLines size={11} aria-hidden="true" />
            {recaps > 1 && recaps}
          </span>
        )}
      </div>
      <NewButtons day={day} />
      {events.slice(0, MOST_EVENTS).map((event) => (
        <EventChip key={event.id} event={event} conHora />
      ))}
      {shownTasks.map((task) => (
        <CalendarTaskChip key={task.id} task={task} />
      ))}
      {left > 0 && <span className={styles.more}>{traducir('+{{n}} más', { n: left })}</span>}
      {ghosts.slice(0, MOST_GHOSTS).map((item) => (
        <GhostChip key={`${item.wsId} ${item.kind} ${item.id}`} item={item} />
      ))}
      {ghosts.length > MOST_GHOSTS && (
        <span className={styles.more}>
          {traducir('+{{n}} ocupado', { n: ghosts.length - MOST_GHOSTS })}
        </span>
      )}
    </div>
  );
}

const textoDeRecaps = (count: number) =>
  count === 1
    ? traducir('1 recap grabado este día')
    : traducir('{{n}} recaps grabados este día', { n: count });
