import { CircleAlert, CircleCheck, Link2 } from 'lucide-react';
import { traducir } from '../../i18n';
import { useTheme } from '../../ui/theme';
import { useCalendarData, useCalendarOverlays } from '../contexts';
import type { Occurrence } from '../maps/events';
import type { LinkedTaskState } from '../maps/tasks';
import { aHora } from '../planner/minutes';
import styles from './chips.module.css';
import { tintOf } from './look';

/** An event in one line. */
export function EventChip({ event, conHora = false }: { event: Occurrence; conHora?: boolean }) {
  const { isDark } = useTheme();
  const { linkedTaskState, eventColorOf, readOnlyReason } = useCalendarData();
  const { abrirEvento, abrirMenuDeEvento } = useCalendarOverlays();
  const linked = linkedTaskState(event);
  const reason = readOnlyReason(event);
  return (
    <button
      type="button"
      className={`${styles.chip} ${styles.event}`}
      style={tintOf(eventColorOf(event), isDark)}
      title={tituloDeEvento(event, linked, reason)}
      data-fija={reason ? '' : undefined}
      data-cancelado={event.cancelled ? '' : undefined}
      data-pendiente={linked?.overdue && !event.cancelled ? '' : undefined}
      onClick={(press) => {
        press.stopPropagation();
        abrirEvento(event);
      }}
      onContextMenu={(press) => {
        press.preventDefault();
        abrirMenuDeEvento(event, { x: press.clientX, y: press.clientY });
      }}
    >
      {linked && <LinkedTasksIcon state={linked} />}
      {conHora && !event.all_day && <span className={styles.hour}>{aHora(event._from)}</span>}
      <span className={styles.name}>{event.title}</span>
    </button>
  );
}

/** What is to be done during an event, and how that is going. */
export function LinkedTasksIcon({ state }: { state: LinkedTaskState }) {
  const { overdue, resolved, pending } = state;
  const Icon = overdue ? CircleAlert : resolved ? CircleCheck : Link2;
  return (
    <>
      <Icon size={11} aria-hidden="true" />
      {pending.length > 1 && <span className={styles.count}>{pending.length}</span>}
    </>
  );
}

/** What an event says when it is pointed at. */
export function tituloDeEvento(
  { title, cancelled }: Occurrence,
  linked: LinkedTaskState | null,
  reason: string | null,
): string {
  if (cancelled) return `${title} — ${traducir('Cancelada')}`;
  const pending = linked?.pending ?? [];
  if (pending.length > 0) {
    const names = pending.map((task) => task.title).join(' · ');
    const tasks =
      pending.length === 1
        ? traducir('{{n}} tarea: {{names}}', { n: 1, names })
        : traducir('{{n}} tareas: {{names}}', { n: pending.length, names });
    return linked?.overdue
      ? traducir('Evento pasado — {{tasks}} sin cerrar', { tasks })
      : `${title} — ${tasks}`;
  }
  return reason ? `${title} — ${reason}` : title;
}
