import { type RefObject, useLayoutEffect, useState } from 'react';
import { type Box, boxOf } from '../../ui/floating';

/** Where the element stands, from now on and while the window changes its size. */
export function useBoxOf(element: RefObject<HTMLElement | null>): Box | null {
  const [box, setBox] = useState<Box | null>(null);
  useLayoutEffect(() => {
    const measure = () => setBox(element.current && boxOf(element.current));
    measure();
    window.addEventListener('resize', measure);
    return () => window.removeEventListener('resize', measure);
  }, [element]);
  return box;
}
