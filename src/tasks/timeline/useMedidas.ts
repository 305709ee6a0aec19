import { type RefObject, useLayoutEffect, useState } from 'react';

/** How much of a scrolled element is in view. */
export function useMedidas(element: RefObject<HTMLElement | null>) {
  const [size, setSize] = useState({ ancho: 0, alto: 0 });
  useLayoutEffect(() => {
    const measured = element.current;
    if (!measured) return;
    const measure = () => {
      const { clientWidth: ancho, clientHeight: alto } = measured;
      setSize((before) =>
        before.ancho === ancho && before.alto === alto ? before : { ancho, alto },
      );
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(measured);
    return () => observer.disconnect();
  }, [element]);
  return size;
}
