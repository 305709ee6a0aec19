import { CalendarTaskChip } from '../chips/CalendarTaskChip';
import { EventChip } from '../chips/EventChip';
import { GhostChip } from '../chips/ghosts';
import { NewButtons } from '../chips/NewButtons';
import { useCalendarData, useCalendarNow, useCalendarPlace } from '../contexts';
import { useDrag } from '../gestures/dragState';
import { useTaskDrops } from '../gestures/useTaskDrops';
import { nombreDelDia } from '../names';
import styles from './Week.module.css';

/** What a day holds without an hour: whole-day events and its tasks. */
export function AllDayCell({ day }: { day: string }) {
  const { eventsByDate, tasksByDate, ghostByDate } = useCalendarData();
  const { calendarSelectedDay } = useCalendarPlace();
  const { today } = useCalendarNow();
  const isOver = useDrag(({ overDay, dropPreview }) => overDay === day && dropPreview === null);
  const drops = useTaskDrops();
  const ghosts = (ghostByDate.get(day) ?? []).filter(
    (item) => item.kind === 'task' || item.event.all_day,
  );
  return (
    // biome-ignore lint/a11y/useSemanticElements: a day is no part of a form.
    <div
      role="group"
      aria-label={nombreDelDia(day)}
      className={styles.allDayCell}
      data-hoy={day === today ? '' : undefined}
      data-elegido={day === calendarSelectedDay ? '' : undefined}
      data-sobre={isOver ? '' : undefined}
      {...drops.day(day)}
    >
      <NewButtons day={day} />
      {(eventsByDate.get(day) ?? [])
        .filter(({ all_day }) => all_day)
        .map((event) => (
          <EventChip key={event.id} event={event} />
        ))}
      {(tasksByDate.get(day) ?? []).map((task) => (
        <CalendarTaskChip key={task.id} task={task} />
      ))}
      {ghosts.map((item) => (
        <GhostChip key={`${item.wsId} ${item.kind} ${item.id}`} item={item} />
      ))}
    </div>
  );
}
