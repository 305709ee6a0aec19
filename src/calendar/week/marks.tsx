/*
 * Draws the marks that lie over a day's hours: the line of the present, the preview of a dropped
 * task, the recaps at the right edge and the pomodoros at the left. Each turns minutes into pixels
 * with `heightOf`, so they line up with the events. Recaps alone respond to the user: they open,
 * offer a menu and can be dragged elsewhere.
 */
import { AudioLines } from 'lucide-react';
import type { DragEvent } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { setDraggedConcept } from '../../ui/drag';
import { useCalendarOverlays } from '../contexts';
import type { DropPreview } from '../gestures/dragState';
import type { PomodoroMark, RecapMarker } from '../maps/marks';
import { aHora } from '../planner/minutes';
import { heightOf } from './geometry';
import styles from './marks.module.css';

/** The present moment, across today. */
export const NowLine = ({ top }: { top: number }) => <div className={styles.now} style={{ top }} />;

/** Where a task would be planned if it were dropped. */
export function DropPreviewBox({ min, durMin }: DropPreview) {
  // The preview stops at midnight: an hour dropped at minute 1410 is cut from 1470 to 1440 and
  // shows 30 minutes.
  const end = Math.min(min + durMin, 24 * 60);
  return (
    <div className={styles.preview} style={{ top: heightOf(min), height: heightOf(end - min) - 2 }}>
      {aHora(min)}–{aHora(end)}
    </div>
  );
}

/** Recorded recaps at the right edge of their day, each as long as its recording. */
export function RecapMarkers({ markers = [] }: { markers?: readonly RecapMarker[] | undefined }) {
  const { abrirMenuDeRecap } = useCalendarOverlays();
  return markers.map((recap) => {
    // Recaps at the same time differ by lane, each 8 pixels further in: lane 0 lies 1 pixel from
    // the edge, lane 2 lies 17.
    const { id, workspace_id, min, durMin, lane } = recap;
    const name = recap.name || traducir('Sin título');
    // The bar and the button have separate minimums. Ten minutes would be about 11 pixels, so the
    // bar gets 14 and the button around it 22, which leaves enough to press.
    const length = Math.max(heightOf(durMin), 14);
    return (
      <button
        key={id}
        type="button"
        className={styles.recap}
        style={{ top: heightOf(min), right: besideOthers(lane), height: Math.max(length, 22) }}
        aria-label={traducir('Recap grabado — {{name}}', { name })}
        draggable
        data-arrastra="recap"
        onDragStart={({ dataTransfer }: DragEvent) => {
          // The drag carries the shown name, so a recap without one travels under the fallback
          // title.
          setDraggedConcept(dataTransfer, { tipo: 'recap', id, workspace_id, titulo: name });
          dataTransfer.effectAllowed = 'copyMove';
        }}
        onClick={() => sendWindowEvent('qv:chat-open-recap', { id })}
        onContextMenu={(press) => {
          // Keeps the browser's own menu from opening over ours.
          press.preventDefault();
          abrirMenuDeRecap(recap, { x: press.clientX, y: press.clientY });
        }}
      >
        <i className={styles.bar} style={{ height: length }} />
        <span className={styles.dot}>
          <AudioLines size={8} aria-hidden="true" />
        </span>
        <span className={styles.name}>{name}</span>
      </button>
    );
  });
}

/** However many there are at once, they stay in their day. */
const besideOthers = (lane: number) => `min(${1 + lane * 8}px, 100% - 17px)`;

/** Stretches of work with the timer, at the left edge. */
export const PomodoroRail = ({ marks = [] }: { marks?: readonly PomodoroMark[] | undefined }) =>
  marks.map(({ id, min, durMin, completado, titulo }) => (
    <span
      key={id}
      className={styles.pomodoro}
      style={{ top: heightOf(min), height: Math.max(heightOf(durMin), 6) }}
    >
      <i title={titulo} data-corto={completado ? undefined : ''} />
    </span>
  ));
