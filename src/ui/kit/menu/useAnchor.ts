import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { between } from '../../../records/between';
import { type Ancla, type RectDeAncla, rectDeAncla } from './placement';
import { useClosedByMovement } from './useClosedByMovement';

/**
 * Where the anchor of a menu stands by now, as far as it is in the window. A keyboard that comes or goes moves what
 * the anchor was measured from; any other movement closes the menu.
 */
export function useAnchor(
  menu: RefObject<HTMLElement | null>,
  ancla: Ancla,
  onClose: () => void,
): RectDeAncla {
  const { top, left, bottom, right } = rectDeAncla(ancla);
  const element = useRef<Element | undefined>(undefined);
  const [now, setNow] = useState<Ancla | null>(null);
  useLayoutEffect(() => {
    element.current = elementAt({ top, left, bottom, right });
    setNow(null);
  }, [top, left, bottom, right]);
  useClosedByMovement(menu, onClose, () =>
    setNow(element.current?.getBoundingClientRect() ?? { top, left, bottom, right }),
  );
  return inWindow(rectDeAncla(now ?? { top, left, bottom, right }));
}

type Edges = Pick<RectDeAncla, 'top' | 'left' | 'bottom' | 'right'>;

/** What was measured, where the anchor is no mere place. */
const elementAt = ({ top, left, bottom, right }: Edges) =>
  document.elementsFromPoint((left + right) / 2, (top + bottom) / 2).find((each) => {
    const box = each.getBoundingClientRect();
    return [box.top - top, box.left - left, box.bottom - bottom, box.right - right].every(
      (difference) => Math.abs(difference) < 1,
    );
  });

function inWindow({ top, left, bottom, right }: Edges): RectDeAncla {
  const inside = (edge: number) => between(edge, 0, window.innerHeight);
  return rectDeAncla({ top: inside(top), left, bottom: inside(bottom), right });
}
