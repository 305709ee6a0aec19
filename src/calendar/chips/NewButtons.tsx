import { CalendarPlus, SquareCheckBig } from 'lucide-react';
import type { MouseEvent } from 'react';
import { traducir } from '../../i18n';
import { useCalendarHost, useCalendarOverlays } from '../contexts';
import { nombreDelDia } from '../names';
import styles from './NewButtons.module.css';

/** Writes a task or an event on a day. They show where the pointer is; by touch, on the selected day. */
export function NewButtons({ day }: { day: string }) {
  const { mayWrite } = useCalendarHost();
  const { tareaRapida, eventoRapido } = useCalendarOverlays();
  if (!mayWrite) return null;
  const onDay = (label: string) => `${label}: ${nombreDelDia(day)}`;
  const at = (press: MouseEvent) => {
    press.stopPropagation();
    return { dateStr: day, clickPos: pointOf(press) };
  };
  return (
    <span className={styles.buttons}>
      <button
        type="button"
        title={traducir('Nueva tarea')}
        aria-label={onDay(traducir('Nueva tarea'))}
        onClick={(press) => tareaRapida(at(press))}
      >
        <SquareCheckBig size={12} aria-hidden="true" />
      </button>
      <button
        type="button"
        title={traducir('Nuevo evento')}
        aria-label={onDay(traducir('Nuevo evento'))}
        onClick={(press) => eventoRapido(at(press))}
      >
        <CalendarPlus size={12} aria-hidden="true" />
      </button>
    </span>
  );
}

/** The keyboard presses a button where no pointer is. */
function pointOf({ clientX, clientY, currentTarget, detail }: MouseEvent) {
  if (detail > 0) return { x: clientX, y: clientY };
  const { left, bottom } = currentTarget.getBoundingClientRect();
  return { x: left, y: bottom };
}
