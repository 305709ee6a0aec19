import { Mic } from 'lucide-react';
import { traducir } from '../../i18n';
import { useCalendarHost, useCalendarNow } from '../contexts';
import { canRecordEvent, isEventLive } from '../events/recording';
import type { Occurrence } from '../maps/events';
import { usePlanner } from '../planner/context';
import styles from './marks.module.css';

/** Whether a recording of the event can begin: it is under way, or about to. */
export function useCanRecord(day: string): (event: Occurrence) => boolean {
  const { onStartRecording, isWorkspaceRecording } = useCalendarHost();
  const now = useCalendarNow();
  const isPlanning = usePlanner().session !== null;
  const canBegin = onStartRecording !== undefined && !isWorkspaceRecording && !isPlanning;
  return (event) => canBegin && canRecordEvent(event, day, now);
}

interface RecordButtonProps {
  day: string;
  event: Occurrence;
  /** Of the event. */
  place: { top: number; left: string; width: string };
}

/** At the top right of its event, but clear of the recaps, which lie at the edge of the day. */
export function RecordButton({ day, event, place }: RecordButtonProps) {
  const { onStartRecording } = useCalendarHost();
  const now = useCalendarNow();
  const isLive = isEventLive(event, day, now);
  const label = traducir('Grabar: {{title}}', { title: event.title });
  const soon = `${traducir('Empieza en unos minutos')} — ${traducir('Grabar')}`;
  const { top, left, width } = place;
  return (
    <button
      type="button"
      className={styles.record}
      style={{ top: top + 3, right: `max(18px, 100% - ${left} - ${width} + 3px)` }}
      data-vivo={isLive ? '' : undefined}
      title={isLive ? label : soon}
      aria-label={label}
      onClick={() => onStartRecording?.({ autoStart: true, evento: event })}
    >
      <Mic size={11} aria-hidden="true" />
      <span>{traducir('Grabar')}</span>
    </button>
  );
}
