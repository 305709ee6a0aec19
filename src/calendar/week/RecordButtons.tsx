/*
 * Renders a record button for each event of today that the recording rules let begin, placed by
 * the event's first minute. The calendar host supplies the way to start a recording and tells
 * whether one already runs, and the shared clock decides which events are near and which are live.
 */
import { Mic } from 'lucide-react';
import { traducir } from '../../i18n';
import { useCalendarData, useCalendarHost, useCalendarNow } from '../contexts';
import { canRecordEvent, isEventLive } from '../events/recording';
import { heightOf } from './geometry';
import styles from './marks.module.css';

/** Begins to record a meeting that is under way or about to begin. They lie over recaps, and so beside events. */
export function RecordButtons({ day }: { day: string }) {
  const { onStartRecording, isWorkspaceRecording } = useCalendarHost();
  const { eventsByDate } = useCalendarData();
  const now = useCalendarNow();
  // The early return stands below the hooks, so that they run in the same order on each render,
  // whichever way it ends.
  if (!onStartRecording || isWorkspaceRecording || day !== now.today) return null;
  const near = (eventsByDate.get(day) ?? []).filter((event) => canRecordEvent(event, day, now));
  return near.map((event) => {
    const isLive = isEventLive(event, day, now);
    const label = traducir('Grabar: {{title}}', { title: event.title });
    const soon = `${traducir('Empieza en unos minutos')} — ${traducir('Grabar')}`;
    // An event that starts at 9:30, minute 570, has its button at 608 + 3 = 611 pixels.
    return (
      <button
        key={event.id}
        type="button"
        className={styles.record}
        style={{ top: heightOf(event._from) + 3 }}
        data-vivo={isLive ? '' : undefined}
        title={isLive ? label : soon}
        aria-label={label}
        onClick={() => onStartRecording({ autoStart: true, evento: event })}
      >
        <Mic size={11} aria-hidden="true" />
        <span>{traducir('Grabar')}</span>
      </button>
    );
  });
}
