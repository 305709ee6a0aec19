import { type RefObject, useEffect, useRef, useState } from 'react';

const FIRST = 30;
const MORE = 60;
/** Rows are there before they scroll into view. */
const AHEAD = '1200px';

/**
 * How many rows a long list draws: more as somebody scrolls down, and few again where `texto`, what is
 * searched for, is another one. `end` stands below the last, and is at least a pixel high: fractions of one
 * may keep less out of sight. The first `hasta` rows are drawn in any case.
 */
export function useTandas(
  total: number,
  texto: string,
  hasta = 0,
): [number, RefObject<HTMLDivElement | null>] {
  const end = useRef<HTMLDivElement>(null);
  const [{ limit, searched }, setDrawn] = useState({ limit: FIRST, searched: texto });
  if (searched !== texto || limit < hasta) {
    setDrawn({ limit: Math.max(FIRST, hasta), searched: texto });
  }

  // Observed anew after each step: it may be in sight still.
  useEffect(() => {
    const mark = end.current;
    if (!mark || limit >= total) return;
    const observer = new IntersectionObserver(
      (entries) => {
        if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
        setDrawn((drawn) => ({ ...drawn, limit: drawn.limit + MORE }));
      },
      { rootMargin: AHEAD, scrollMargin: AHEAD },
    );
    observer.observe(mark);
    return () => observer.disconnect();
  }, [limit, total]);
  return [limit, end];
}
