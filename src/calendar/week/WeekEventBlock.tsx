/*
 * Draws a timed event as a block in its day's column, and offers what can be done with it: open
 * it, drag it, resize it, drop tasks on it, open its menu or settle its one pending task. Colours,
 * linked tasks and the reason for being read-only come from the calendar data, and that reason
 * feeds into whether the block can move at all. Pointer presses go to the shared drag gesture,
 * which the column reads back to place the block anew. The pixel height decides which parts have
 * room.
 */
import { Ban, Check, Ellipsis, GripVertical } from 'lucide-react';
import { type CSSProperties, type MouseEvent, memo } from 'react';
import { traducir } from '../../i18n';
import { useTaskActions } from '../../tasks/elsewhere';
import { Spinner } from '../../ui/Spinner';
import { useTheme } from '../../ui/theme';
import { LinkedTasksIcon, tituloDeEvento } from '../chips/EventChip';
import { tintOf } from '../chips/look';
import { useCalendarData, useCalendarHost, useCalendarOverlays } from '../contexts';
import { canMoveEvent } from '../events/readOnly';
import { keyOf, useDrag } from '../gestures/dragState';
import { useEventMove } from '../gestures/useEventMove';
import { useTaskDrops } from '../gestures/useTaskDrops';
import type { Occurrence } from '../maps/events';
import { estaFija, type LinkedTaskState } from '../maps/tasks';
import { aHora } from '../planner/minutes';
import styles from './EventBlock.module.css';

/**
 * What the column worked out for this block. The event may be a copy that carries the hours of a
 * drag.
 */
interface WeekEventBlockProps {
  day: string;
  event: Occurrence;
  /**
   * In pixels from the top of the day, with the column's side and width as CSS lengths. The height
   * is never below the column's minimum.
   */
  place: { top: number; height: number; left: string; width: string };
  /**
   * While it moves, the second line shows its hours whatever the height, and its buttons are gone.
   */
  isMoving: boolean;
  /** The button that begins its recording lies over it. */
  isRecordable: boolean;
}

/** An event at its hours. It is moved by the pointer, and resized by its ends. */
export const WeekEventBlock = memo(function WeekEventBlock(props: WeekEventBlockProps) {
  const { day, event, place, isMoving, isRecordable } = props;
  const { isDark } = useTheme();
  const { linkedTaskState, eventColorOf, readOnlyReason } = useCalendarData();
  const { abrirEvento, abrirMenuDeEvento } = useCalendarOverlays();
  const beginEventMove = useEventMove();
  const drops = useTaskDrops();
  const key = keyOf(event);
  // The selector yields null for a dwell over another event, so just the block with the matching
  // key shows it: `cuenta` until it is ready, `lista` from then on.
  const dwell = useDrag(({ evDwell }) => (evDwell?.key === key ? evDwell : null));
  const linked = linkedTaskState(event);
  const reason = readOnlyReason(event);
  const isMovable = canMoveEvent(event, reason !== null);
  const { height } = place;
  // Handles need 24 pixels, which is 22.5 minutes at 64 pixels an hour. A 30 minute event, 32
  // pixels high, has both, while a 15 minute one, drawn from 18, can be moved but not resized. The
  // names double as the mode given to the gesture.
  const ends = isMovable && height >= 24 ? (['arriba', 'abajo'] as const) : [];

  const openMenu = (press: MouseEvent) => {
    // This comes before the test for touch, so that the browser's own menu stays away even when a
    // long press opens none of ours.
    press.preventDefault();
    // A finger that is held moves the event.
    if ((press.nativeEvent as PointerEvent).pointerType === 'touch' && isMovable) return;
    // The menu opens at the pointer, in window coordinates.
    abrirMenuDeEvento(event, { x: press.clientX, y: press.clientY });
  };
  // `height` stands after the spread of `place` and so replaces the one in it: an hour is drawn 62
  // pixels tall and leaves a gap of 2 before what follows. The thresholds for text, handles and
  // buttons still use the full 64.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the event's own button opens it.
    <div
      className={styles.block}
      style={{
        ...tintOf(eventColorOf(event), isDark),
        ...linesIn(height),
        ...place,
        height: height - 2,
      }}
      title={tituloDeEvento(event, linked, reason)}
      data-movible={isMovable ? '' : undefined}
      data-moviendo={isMoving ? '' : undefined}
      data-fija={reason ? '' : undefined}
      data-cancelado={event.cancelled ? '' : undefined}
      data-pendiente={linked?.overdue && !event.cancelled ? '' : undefined}
      data-grabable={isRecordable ? '' : undefined}
      data-espera={dwell ? (dwell.ready ? 'lista' : 'cuenta') : undefined}
      onPointerDown={isMovable ? (press) => beginEventMove(press, event, day, 'mover') : undefined}
      onContextMenu={openMenu}
      {...drops.event(event)}
    >
      {dwell && <i className={styles.dwell} />}
      <button
        type="button"
        data-abre=""
        className={styles.open}
        aria-label={`${hoursOf(event)} ${tituloDeEvento(event, linked, reason)}`}
        onClick={() => abrirEvento(event)}
      >
        <span className={styles.first}>
          {linked && <LinkedTasksIcon state={linked} />}
          <b>{event.title}</b>
          {event._guardando && <Spinner size="xs" color="current" label={traducir('Guardando')} />}
        </span>
        {(height > 30 || isMoving) && (
          <span className={styles.second}>{segundaLinea(event, linked, isMoving)}</span>
        )}
      </button>
      {ends.map((modo) => (
        <span
          key={modo}
          className={styles.end}
          data-modo={modo}
          title={
            modo === 'arriba'
              ? traducir('Arrastrá para cambiar la hora de inicio')
              : traducir('Arrastrá para cambiar la hora de fin')
          }
          onPointerDown={(press) => beginEventMove(press, event, day, modo)}
        />
      ))}
      {isMovable && <GripVertical size={11} className={styles.grip} aria-hidden="true" />}
      {!isMoving && <BlockButtons event={event} linked={linked} height={height} />}
    </div>
  );
});

/** How many lines of a name fit, where it may take more than one. */
const linesIn = (height: number) =>
  ({ '--lines': Math.max(1, Math.floor((height - 6) / 13)) }) as CSSProperties;

const hoursOf = ({ _from, _to }: Occurrence) => `${aHora(_from)}–${aHora(_to)}`;

/**
 * The first case that holds wins: the hours while it moves, then the warning that a linked task is
 * overdue, then the hours again if no pending task adds anything, and last the task's title or a
 * count.
 */
function segundaLinea(event: Occurrence, linked: LinkedTaskState | null, isMoving: boolean) {
  // With no linked tasks both come out empty: `task` is undefined and `others` has no entries.
  const [task, ...others] = linked?.pending ?? [];
  if (isMoving) return <b>{hoursOf(event)}</b>;
  if (linked?.overdue) return traducir('pasó y sigue pendiente');
  // An event that was made for a task bears its name.
  if (!task || (others.length === 0 && task.title === event.title)) {
    return (
      <span className={styles.hours}>
        {aHora(event._from)}
        <span>–{aHora(event._to)}</span>
      </span>
    );
  }
  // The first task was split off above, so it is added back: three pending tasks leave two in
  // `others` and read as 3.
  return others.length === 0 ? task.title : traducir('{{n}} tareas', { n: others.length + 1 });
}

/**
 * `height` is the full one of the place, before the gap is taken off.
 */
interface BlockButtonsProps {
  event: Occurrence;
  linked: LinkedTaskState | null;
  height: number;
}

/** What can be done with an event without opening it. */
function BlockButtons({ event, linked, height }: BlockButtonsProps) {
  const { mayWrite } = useCalendarHost();
  const { abrirMenuDeEvento } = useCalendarOverlays();
  const { cambiarEstado } = useTaskActions();
  // The task buttons act on one task without asking which, so they need exactly one pending, and
  // one that `estaFija` doesn't hold fixed.
  const [task, ...others] = linked?.pending ?? [];
  // The menu button needs 40 pixels: 45 minutes make 48 and have it, 30 minutes make 32 and don't.
  // There the context menu still leads to the same options. It hands over the button's rectangle
  // instead of a point, so the menu can be set against the button.
  return (
    <>
      {task && others.length === 0 && !estaFija(task, mayWrite) && (
        <span className={styles.taskButtons}>
          <button
            type="button"
            title={traducir('Hecha: {{title}}', { title: task.title })}
            aria-label={traducir('Hecha: {{title}}', { title: task.title })}
            onClick={() => void cambiarEstado(task, 'done')}
          >
            <Check size={11} aria-hidden="true" />
          </button>
          <button
            type="button"
            title={traducir('Descartar: {{title}}', { title: task.title })}
            aria-label={traducir('Descartar: {{title}}', { title: task.title })}
            onClick={() => void cambiarEstado(task, 'cancelled')}
          >
            <Ban size={11} aria-hidden="true" />
          </button>
        </span>
      )}
      {height >= 40 && (
        <button
          type="button"
          className={styles.more}
          aria-haspopup="menu"
          aria-label={`${traducir('Opciones del evento')}: ${event.title}`}
          title={traducir('Opciones del evento')}
          onClick={(press) => abrirMenuDeEvento(event, press.currentTarget.getBoundingClientRect())}
        >
          <Ellipsis size={13} aria-hidden="true" />
        </button>
      )}
    </>
  );
}
