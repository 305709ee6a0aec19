import { Map as MapIcon, X } from 'lucide-react';
import { type PointerEvent, useEffect, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import { useBoard } from '../board/context';
import { CaptureUpdateAction } from '../board/library';
import { drawMinimap, MINIMAP_WIDTH, type MinimapScale } from './drawMinimap';
import styles from './minimap.module.css';

const MINIMAP_KEY = 'qv_canvas_minimapa';
/** On a telephone it would cover most of the drawing. */
const ROOMY = 500;

/** The whole board, small, with the part that is seen. */
export function CanvasMinimap({ isDark }: { isDark: boolean }) {
  const { container } = useBoard();
  const [isShown, setShown] = useState(() => {
    const chosen = readText(MINIMAP_KEY);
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
  const scale = useRef<MinimapScale>(null);

  useEffect(() => {
    let frame = 0;
    let waiting: ReturnType<typeof setTimeout> | undefined;
    /** What the last drawing took. On a large board the map leaves most of the time to the pen. */
    let took = 0;
    const drawNow = () => {
      waiting = undefined;
      if (!surface.current || !view.current) return;
      const begun = performance.now();
      const elements = api.getSceneElements();
      scale.current = drawMinimap(surface.current, view.current, elements, api.getAppState());
      took = performance.now() - begun;
    };
    const draw = () => {
      waiting ??= setTimeout(() => {
        frame = requestAnimationFrame(drawNow);
      }, took * 10);
    };
    draw();
    const stops = [api.onChange(draw), api.onScrollChange(draw)];
    window.addEventListener('resize', draw);
    return () => {
      clearTimeout(waiting);
      cancelAnimationFrame(frame);
      for (const stop of stops) stop();
      window.removeEventListener('resize', draw);
    };
  }, [api]);

  const lead = ({ clientX, clientY, currentTarget }: PointerEvent<HTMLElement>) => {
    if (!scale.current) return;
    const { escala, offX, offY } = scale.current;
    const box = currentTarget.getBoundingClientRect();
    // The page around may be zoomed.
    const grown = box.width / MINIMAP_WIDTH;
    const x = ((clientX - box.left) / grown - offX) / escala;
    const y = ((clientY - box.top) / grown - offY) / escala;
    const { width, height, zoom } = api.getAppState();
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
