import { ExternalLink, X, ZoomIn, ZoomOut } from 'lucide-react';
import type { ComponentProps, CSSProperties, Ref } from 'react';
import { traducir } from '../../../i18n';
import { type TitleBarArea, useWindowControlsOverlay } from '../../../platform/titleBar';
import type { useImageZoom } from './useImageZoom';
import { useOpenableImage } from './useOpenableImage';
import styles from './VisorDeCaptura.module.css';
import { MAX_SCALE, STEP } from './zoom';

interface ViewerBarProps {
  ref: Ref<HTMLElement>;
  src: string;
  title: string;
  zoom: ReturnType<typeof useImageZoom>;
  onClose: () => void;
}

export function ViewerBar({ ref, src, title, zoom, onClose }: ViewerBarProps) {
  const titleBar = useWindowControlsOverlay();
  const address = useOpenableImage(src);
  return (
    <header ref={ref} className={styles.bar} style={besideWindowButtons(titleBar)}>
      <span className={styles.title}>{title || traducir('Captura')}</span>
      <BarButton
        label={traducir('Alejar (−)')}
        disabled={zoom.isFitted}
        onClick={() => zoom.zoomBy(1 / STEP)}
      >
        <ZoomOut size={17} />
      </BarButton>
      <output className={styles.scale}>{Math.round(zoom.scale * 100)}%</output>
      <BarButton
        label={traducir('Acercar (+). También con Cmd/Ctrl + rueda o pinch')}
        disabled={zoom.scale >= MAX_SCALE}
        onClick={() => zoom.zoomBy(STEP)}
      >
        <ZoomIn size={17} />
      </BarButton>
      {!zoom.isFitted && (
        <button
          type="button"
          className={styles.fit}
          title={traducir('Ajustar a la pantalla (0)')}
          onClick={zoom.fitAgain}
        >
          {traducir('Ajustar')}
        </button>
      )}
      {address && (
        <a
          href={address}
          target="_blank"
          rel="noopener noreferrer"
          className={styles.button}
          aria-label={traducir('Abrir en una pestaña nueva')}
          title={traducir('Abrir en una pestaña nueva')}
        >
          <ExternalLink size={16} />
        </a>
      )}
      <BarButton label={traducir('Cerrar (Esc)')} onClick={onClose}>
        <X size={18} />
      </BarButton>
    </header>
  );
}

interface BarButtonProps extends ComponentProps<'button'> {
  label: string;
}

const BarButton = ({ label, ...rest }: BarButtonProps) => (
  <button type="button" className={styles.button} aria-label={label} title={label} {...rest} />
);

/** In a desktop window without a title bar the page leaves room for the window's own buttons. */
function besideWindowButtons({ isActive, x, width }: TitleBarArea): CSSProperties | undefined {
  if (!isActive) return undefined;
  const drag = { WebkitAppRegion: 'drag' } as CSSProperties;
  if (x > 24) return { ...drag, paddingLeft: Math.min(x, 76) + 8 };
  return window.innerWidth - x - width > 24 ? { ...drag, paddingRight: 146 } : drag;
}
