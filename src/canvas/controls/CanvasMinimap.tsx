/*
 * Shows a small map of the board with a frame around the visible part, and scrolls the board when
 * someone presses or drags on it. `CanvasMinimap` keeps the choice between map and opener button;
 * while hidden, `Minimap` is unmounted and listens to nothing. `draw` computes the scale and
 * stores it in a ref, which `showView` needs to place the frame and `lead` needs to turn a pointer
 * position back into a board position. The frame is moved through its style, without rendering
 * again.
 */
import { Map as MapIcon, X } from 'lucide-react';
import { type PointerEvent, useEffect, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import { useBoard } from '../board/context';
import { CaptureUpdateAction, hashElementsVersion } from '../board/library';
import {
  drawMinimap,
  MINIMAP_WIDTH,
  type MinimapScale,
  normalizeElementBox,
  onMap,
  scaleOf,
  viewOf,
} from './drawMinimap';
import styles from './minimap.module.css';

const MINIMAP_KEY = 'qv_canvas_minimapa';
/** On a telephone it would cover most of the drawing. */
const ROOMY = 500;

/** The whole board, small, with the part that is seen. */
export function CanvasMinimap({ isDark }: { isDark: boolean }) {
  const { container } = useBoard();
  const [isShown, setShown] = useState(() => {
    const chosen = readText(MINIMAP_KEY);
    // Until someone chooses, the width of the board at mounting decides; a stored choice then wins
    // at any width.
    return chosen === null ? container.clientWidth >= ROOMY : chosen !== '0';
  });
  const show = (shown: boolean) => {
    writeText(MINIMAP_KEY, shown ? '1' : '0');
    setShown(shown);
  };
  if (isShown) return <Minimap isDark={isDark} onHide={() => show(false)} />;
  const title = traducir('Mostrar el mapa');
  return (
    <button
      type="button"
      className={styles.opener}
      title={title}
      aria-label={title}
      onClick={() => show(true)}
    >
      <MapIcon size={16} aria-hidden="true" />
    </button>
  );
}

function Minimap({ isDark, onHide }: { isDark: boolean; onHide: () => void }) {
  const { api } = useBoard();
  const surface = useRef<HTMLCanvasElement>(null);
  const view = useRef<HTMLDivElement>(null);
  // Null until the first `draw`; `showView` and `lead` do nothing before that.
  const scale = useRef<MinimapScale>(null);

  useEffect(() => {
    let waiting: ReturnType<typeof setTimeout> | undefined;
    let drawn = '';
    let shown = '';
    const showView = () => {
      if (!view.current || !scale.current) return;
      const { x, y, w, h } = onMap(viewOf(api.getAppState()), scale.current);
      const place = [x, y, w, h].join();
      // Scroll and change events come in bursts, so an unmoved frame leaves the styles alone.
      if (place === shown) return;
      shown = place;
      view.current.style.transform = `translate(${x}px, ${y}px)`;
      // At least 4 pixels, so that the frame can still be seen when the view is tiny beside the
      // drawing.
      view.current.style.width = `${Math.max(4, w)}px`;
      view.current.style.height = `${Math.max(4, h)}px`;
    };
    const draw = () => {
      waiting = undefined;
      if (!surface.current || !view.current) return;
      const elements = api.getSceneElements();
      // The view counts as a box too, so the map also covers a view that has wandered off the
      // drawing, and an empty board still has something to measure.
      const boxes = [viewOf(api.getAppState()), ...elements.map(normalizeElementBox)];
      scale.current = scaleOf(boxes);
      // The scale may just have changed, so the frame is placed again with the new one.
      showView();
      const accent = getComputedStyle(view.current).borderTopColor;
      // Everything that decides the picture, joined as one text. Scrolling that leaves the scale
      // as it was gives the same text, and the costly drawing is skipped.
      const picture = [
        ...Object.values(scale.current),
        ...[hashElementsVersion(elements), accent, window.devicePixelRatio],
      ].join();
      if (picture !== drawn) drawMinimap(surface.current, elements, scale.current, accent);
      drawn = picture;
    };
    // What is seen is shown at once. A large board is drawn anew once a second, which leaves the time to the pen.
    const follow = () => {
      showView();
      // `??=` keeps a timer that is already running, so steady changes can't put the drawing off
      // for ever. The wait is half a millisecond per element: 10 elements wait the minimum of 16
      // ms, 400 wait 200 ms and 2000 wait a second.
      waiting ??= setTimeout(draw, Math.max(16, api.getSceneElements().length / 2));
    };
    // Drawn at once, since nothing may change or scroll for a while after mounting.
    draw();
    const stops = [api.onChange(follow), api.onScrollChange(follow)];
    window.addEventListener('resize', follow);
    return () => {
      clearTimeout(waiting);
      for (const stop of stops) stop();
      window.removeEventListener('resize', follow);
    };
  }, [api]);

  const lead = ({ clientX, clientY, currentTarget }: PointerEvent<HTMLElement>) => {
    if (!scale.current) return;
    const { escala, offX, offY } = scale.current;
    const box = currentTarget.getBoundingClientRect();
    // The page around may be zoomed.
    const grown = box.width / MINIMAP_WIDTH;
    // Undoes the map's own placing: first the zoom of the page, then the offset, then the scale.
    // With the pad shown at twice its width, 80 pixels from its left edge count as 40 on the map.
    const x = ((clientX - box.left) / grown - offX) / escala;
    const y = ((clientY - box.top) / grown - offY) / escala;
    const { width, height, zoom } = api.getAppState();
    // Brings the point to the middle of the view. With a width of 1000, a zoom of 2 and x = 300,
    // `scrollX` becomes 250 - 300 = -50. Moving the view stays out of the undo history.
    api.updateScene({
      appState: {
        scrollX: width / (2 * zoom.value) - x,
        scrollY: height / (2 * zoom.value) - y,
      } as never,
      captureUpdate: CaptureUpdateAction.NEVER,
    });
  };

  return (
    <div className={styles.map} data-qv-panel-canvas>
      <canvas ref={surface} data-dark={isDark || undefined} />
      <div ref={view} className={styles.view} />
      <div
        className={styles.pad}
        onPointerDown={(event) => {
          event.stopPropagation();
          // Captured, the pointer keeps reporting here after it leaves the pad. The move handler
          // asks for that capture, so mere hovering doesn't scroll the board.
          event.currentTarget.setPointerCapture(event.pointerId);
          lead(event);
        }}
        onPointerMove={(event) =>
          event.currentTarget.hasPointerCapture(event.pointerId) && lead(event)
        }
      />
      <button
        type="button"
        title={traducir('Ocultar el mapa')}
        aria-label={traducir('Ocultar el mapa')}
        onClick={onHide}
      >
        <X size={12} aria-hidden="true" />
      </button>
    </div>
  );
}
