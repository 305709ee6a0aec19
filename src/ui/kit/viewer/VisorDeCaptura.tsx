import { type KeyboardEvent, type MouseEvent, useEffect, useRef } from 'react';
import { classes } from '../../classes';
import { useDialogFocus } from '../../dialogFocus';
import { LAYERS } from '../../layers';
import { useOverlay } from '../../overlays';
import { Portal } from '../../Portal';
import { useDragToScroll } from './useDragToScroll';
import { useImageZoom } from './useImageZoom';
import { usePointerZoom } from './usePointerZoom';
import { ViewerBar } from './ViewerBar';
import styles from './VisorDeCaptura.module.css';
import { MAX_SCALE, STEP } from './zoom';

interface VisorDeCapturaProps {
  src: string;
  alt?: string;
  caption?: string;
  onClose: () => void;
}

/** One image over the whole window, to look at closely. */
export function VisorDeCaptura({ src, alt = '', caption, onClose }: VisorDeCapturaProps) {
  const panel = useRef<HTMLDivElement>(null);
  const bar = useRef<HTMLElement>(null);
  const view = useRef<HTMLDivElement>(null);
  const image = useRef<HTMLImageElement>(null);
  const zoom = useImageZoom(view, image);
  const drag = useDragToScroll(view);
  usePointerZoom(view, zoom);
  useOverlay({ inside: [bar, image], press: view, onClose });
  useDialogFocus(panel);
  useStillPage();

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.ctrlKey || event.metaKey || event.altKey) return;
    if (event.key === '+' || event.key === '=') zoom.zoomBy(STEP);
    else if (event.key === '-' || event.key === '_') zoom.zoomBy(1 / STEP);
    else if (event.key === '0') zoom.fitAgain();
    else return;
    event.preventDefault();
  };
  const onImageClick = (event: MouseEvent) => {
    if (drag.wasDragged()) return;
    if (zoom.scale >= MAX_SCALE) zoom.fitAgain();
    else zoom.zoomBy(STEP, { x: event.clientX, y: event.clientY });
  };
  const { natural, scale, isFitted } = zoom;

  return (
    <Portal>
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={caption || alt || undefined}
        tabIndex={-1}
        className={styles.viewer}
        style={{ zIndex: LAYERS.imageViewer }}
        onKeyDown={onKeyDown}
      >
        <ViewerBar ref={bar} src={src} title={caption || alt} zoom={zoom} onClose={onClose} />
        <div ref={view} className={styles.view}>
          {/* biome-ignore lint/a11y/useKeyWithClickEvents: "+" and "-" do the same. */}
          <img
            ref={image}
            src={src}
            alt={alt}
            draggable={false}
            className={classes(
              styles.image,
              !isFitted && styles.zoomed,
              drag.isDragging && styles.dragged,
            )}
            style={natural ? { width: natural.width * scale, height: natural.height * scale } : {}}
            onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) =>
              zoom.setNatural(width && height ? { width, height } : null)
            }
            onMouseDown={isFitted ? undefined : drag.onMouseDown}
            onClick={onImageClick}
          />
        </div>
      </div>
    </Portal>
  );
}

/** The page behind doesn't scroll meanwhile. */
function useStillPage() {
  useEffect(() => {
    const before = document.body.style.overflow;
    document.body.style.overflow = 'hidden';
    return () => {
      document.body.style.overflow = before;
    };
  }, []);
}
