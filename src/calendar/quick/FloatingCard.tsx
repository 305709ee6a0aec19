import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { askBeforeLeaving } from '../../platform/askBeforeLeaving';
import { getCssZoom } from '../../platform/detect';
import { DiscardQuestion } from '../../ui/DiscardQuestion';
import { useDialogFocus } from '../../ui/dialogFocus';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { type OpcionesFlotantes, usePosicionFlotante } from '../../ui/posicionFlotante';
import { useBothRefs } from '../../ui/useBothRefs';
import type { Point } from '../contexts';
import styles from './Quick.module.css';

interface FloatingCardProps extends OpcionesFlotantes {
  /** What was pressed, as the browser measures it. */
  at: DOMRect | Point | null;
  width: number;
  label: string;
  /** Something was written in it. */
  unsaved?: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** A small window next to what was pressed. Escape and a press beside it close it; a phone's Back asks first. */
export function FloatingCard({
  at,
  width,
  label,
  unsaved = false,
  onClose,
  children,
  ...options
}: FloatingCardProps) {
  const card = useRef<HTMLDivElement>(null);
  const ancla = useMemo(() => edgesOf(at), [at]);
  const [place, style] = usePosicionFlotante(ancla, { separacion: 10, ...options });
  const attach = useBothRefs(card, place);
  const [isAsking, setAsking] = useState(false);
  const ask = () => {
    setAsking(true);
    return true;
  };
  useOverlay({ inside: card, press: 'swallow', onBack: unsaved ? ask : undefined, onClose });
  useDialogFocus(card);
  useEffect(() => (unsaved ? askBeforeLeaving() : undefined), [unsaved]);
  return (
    <Portal>
      <div
        ref={attach}
        role="dialog"
        aria-label={label}
        tabIndex={-1}
        className={styles.card}
        style={{ ...style, width, zIndex: LAYERS.floatingList }}
      >
        {children}
      </div>
      <DiscardQuestion
        isOpen={isAsking}
        zIndex={LAYERS.floatingList}
        onCancel={() => setAsking(false)}
        onConfirm={onClose}
      />
    </Portal>
  );
}

function edgesOf(at: DOMRect | Point | null) {
  const zoom = getCssZoom();
  const { x, y } = at ?? { x: window.innerWidth / 2, y: window.innerHeight / 3 };
  const { width = 0, height = 0 } = at instanceof DOMRect ? at : {};
  return { left: x / zoom, top: y / zoom, right: (x + width) / zoom, bottom: (y + height) / zoom };
}
