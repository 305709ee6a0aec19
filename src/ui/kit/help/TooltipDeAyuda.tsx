import { useLayoutEffect, useRef, useState } from 'react';
import { boxOf, windowSize } from '../../floating';
import { LAYERS } from '../../layers';
import { Portal } from '../../Portal';
import styles from './TooltipDeAyuda.module.css';

const MARGIN = 8;
const GAP = 6;

export function TooltipDeAyuda({ texto, element }: { texto: string; element: Element }) {
  const bubble = useRef<HTMLDivElement>(null);
  const [place, setPlace] = useState<{ left: number; top: number } | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another size.
  useLayoutEffect(() => {
    if (!bubble.current) return;
    const { width, height } = boxOf(bubble.current);
    const anchor = boxOf(element);
    const above = anchor.top - height - GAP;
    const centred = anchor.left + (anchor.width - width) / 2;
    setPlace({
      top: above < MARGIN ? anchor.bottom + GAP : above,
      left: Math.max(MARGIN, Math.min(centred, windowSize().width - width - MARGIN)),
    });
  }, [element, texto]);

  return (
    <Portal>
      <div
        ref={bubble}
        role="tooltip"
        className={styles.bubble}
        data-placed={place ? '' : undefined}
        style={{ ...place, zIndex: LAYERS.tooltip }}
      >
        {texto}
      </div>
    </Portal>
  );
}
