import { type RefObject, useLayoutEffect, useState } from 'react';

const ROOMY = 900;

/**
 * Whether a bar has no room for words beside its icons. It stays so until there is room for what did
 * not fit, or it would go back and forth.
 */
export function useHeaderCompacto(bar: RefObject<HTMLElement | null>): boolean {
  const [needed, setNeeded] = useState(0);
  // After every drawing: the words in it may have changed.
  useLayoutEffect(() => {
    const header = bar.current;
    if (!header) return;
    const measure = () => {
      const { clientWidth: width, scrollWidth: content } = header;
      setNeeded((before) => {
        if (width < before) return before;
        return width < ROOMY || content > width + 1 ? Math.max(ROOMY, content) : 0;
      });
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(header);
    return () => observer.disconnect();
  });
  return needed > 0;
}
