import { type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { type Box, boxOf } from '../../ui/floating';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { type OpcionesFlotantes, usePosicionFlotante } from '../../ui/posicionFlotante';
import styles from './Popover.module.css';

interface PopoverProps extends OpcionesFlotantes {
  /** What opens it: a press on it is left to it. */
  trigger: RefObject<HTMLElement | null>;
  label: string;
  width: number;
  zIndex: number;
  onClose: () => void;
  children: ReactNode;
}

/** A panel next to the button that opened it. The keyboard goes in, and back when it closes. */
export function Popover({
  trigger,
  label,
  width,
  zIndex,
  onClose,
  children,
  ...options
}: PopoverProps) {
  const panel = useRef<HTMLDivElement>(null);
  const box = useBoxOf(trigger);
  const [place, style] = usePosicionFlotante(box, options);
  const isPlaced = style.visibility !== 'hidden';
  useOverlay({ inside: [panel, trigger], press: 'pass', onClose });

  useLayoutEffect(() => {
    if (!isPlaced) return;
    panel.current?.focus({ preventScroll: true });
    const opener = trigger.current;
    const inside = panel.current;
    return () => {
      if (inside?.contains(document.activeElement)) opener?.focus({ preventScroll: true });
    };
  }, [isPlaced, trigger]);

  return (
    <Portal>
      <div
        ref={(element) => {
          panel.current = element;
          place(element);
        }}
        role="dialog"
        aria-label={label}
        tabIndex={-1}
        className={styles.panel}
        style={{ ...style, width, zIndex }}
      >
        {children}
      </div>
    </Portal>
  );
}

/** Measured when the panel opens, and again when the window changes its size. */
function useBoxOf(element: RefObject<HTMLElement | null>): Box | null {
  const [box, setBox] = useState<Box | null>(null);
  useLayoutEffect(() => {
    const measure = () => setBox(element.current && boxOf(element.current));
    measure();
    window.addEventListener('resize', measure);
    return () => window.removeEventListener('resize', measure);
  }, [element]);
  return box;
}
