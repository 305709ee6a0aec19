import { type RefObject, useLayoutEffect, useState } from 'react';

const ROOMY = 900;

/**
 * Whether a bar has no room for words beside its icons. It stays so until there is room for what did
 * not fit, or it would go back and forth.
 */
export function useHeaderCompacto(bar: RefObject<HTMLElement | null>): boolean {
  const [needed, setNeeded] = useState(0);
  // After every drawing there may be other words in it.
  useLayoutEffect(() => {
    const header = bar.current;
    if (!header) return;
    const observer = new ResizeObserver(() => {
      const { clientWidth: width, scrollWidth: content } = header;
      setNeeded((before) => {
        if (width < before) return before;
        return width < ROOMY || content > width + 1 ? Math.max(ROOMY, content) : 0;
      });
    });
    for (const part of [header, ...header.children]) observer.observe(part);
    return () => observer.disconnect();
  });
  return needed > 0;
}
