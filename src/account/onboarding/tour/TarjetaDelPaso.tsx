import { Check, ChevronRight } from 'lucide-react';
import { type ReactNode, type RefObject, useEffect, useId, useLayoutEffect, useState } from 'react';
import { traducir } from '../../../i18n';
import { Button } from '../../../ui/Button';
import { type Box, boxOf, type Size } from '../../../ui/floating';
import { LAYERS } from '../../../ui/layers';
import { Spoken } from '../../../ui/Spoken';
import { MediaDelTour } from './Media';
import { PASOS, type Paso, shapeOf } from './pasos';
import { hasRoomForMedia, placeCard, roomForCard, widthOfCard } from './placeCard';
import styles from './TarjetaDelPaso.module.css';

interface TarjetaDelPasoProps {
  ref: RefObject<HTMLElement | null>;
  paso: Paso;
  isDone: boolean;
  spot: Box;
  page: Size;
  /** What only this step has. */
  children?: ReactNode;
  onSaltar: () => void;
  onAtras: (() => void) | null;
  onSeguir: () => void;
}

/** Explains what the light is on, and what to do there. */
export function TarjetaDelPaso(props: TarjetaDelPasoProps) {
  const { ref, paso, isDone, spot, page, children, onSaltar, onAtras, onSeguir } = props;
  const { Glyph, title, media, body, action, cta, last } = paso;
  const titleId = useId();
  const shape = shapeOf(paso);
  const width = widthOfCard(shape, page);
  const height = useHeight(ref);
  const { left, top, hasArrow } = placeCard(spot, { width, height }, page, shape);
  const maxHeight = roomForCard(spot, page, shape).height - 24;
  // Whoever works by keyboard begins each step here, and gets out.
  useEffect(() => ref.current?.focus({ preventScroll: true }), [ref]);
  return (
    <section
      ref={ref}
      role="dialog"
      tabIndex={-1}
      onKeyDown={(event) => {
        if (event.key !== 'Escape') return;
        event.stopPropagation();
        onSaltar();
      }}
      aria-labelledby={titleId}
      className={styles.card}
      data-arrow={hasArrow || undefined}
      style={{ left, top, width, maxHeight, zIndex: LAYERS.tourCard }}
    >
      <header>
        <span className={styles.glyph}>
          <Glyph size={17} aria-hidden="true" />
        </span>
        <h2 id={titleId}>{title}</h2>
        <small>
          {PASOS.indexOf(paso) + 1}/{PASOS.length}
        </small>
      </header>
      <div className={styles.content}>
        {media && hasRoomForMedia(shape, page) && <MediaDelTour media={media} />}
        <div className={styles.body}>{body}</div>
        {children}
        {action && !isDone && <p className={styles.action}>{action}</p>}
        {isDone && (
          <p className={styles.done}>
            <Check size={15} aria-hidden="true" />
            {traducir('¡Detectado! Listo este paso.')}
          </p>
        )}
      </div>
      <Spoken>{isDone ? traducir('¡Detectado! Listo este paso.') : title}</Spoken>
      <footer>
        <Button size="sm" variant="quiet" onClick={onSaltar}>
          {traducir('Saltar tour')}
        </Button>
        <span />
        {onAtras && (
          <Button size="sm" onClick={onAtras}>
            {traducir('Atrás')}
          </Button>
        )}
        <Button size="sm" variant="primary" onClick={onSeguir}>
          {isDone ? traducir('Siguiente') : cta}
          {!last && <ChevronRight size={14} aria-hidden="true" />}
        </Button>
      </footer>
    </section>
  );
}

function useHeight(element: RefObject<HTMLElement | null>): number {
  const [height, setHeight] = useState(220);
  useLayoutEffect(() => {
    const { current } = element;
    if (!current) return;
    const measure = () => setHeight(boxOf(current).height);
    measure();
    const changes = new ResizeObserver(measure);
    changes.observe(current);
    return () => changes.disconnect();
  }, [element]);
  return height;
}
