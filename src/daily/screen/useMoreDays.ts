import { type RefObject, useEffect, useRef } from 'react';
import type { DailyStore } from '../store/DailyStore';

/** Older days are there before they scroll into view. */
const AHEAD = '400px';

/** Loads older days while the end of the list, marked by the returned element, is near. */
export function useMoreDays(
  store: DailyStore,
  shown: number,
  isLoading: boolean,
): RefObject<HTMLDivElement | null> {
  const end = useRef<HTMLDivElement>(null);
  // Observed anew after each step: it may be in sight still.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above.
  useEffect(() => {
    const mark = end.current;
    if (!mark || isLoading) return;
    const observer = new IntersectionObserver(
      (entries) => {
        if (entries.some(({ isIntersecting }) => isIntersecting)) void store.loadMoreDays();
      },
      { rootMargin: AHEAD, scrollMargin: AHEAD },
    );
    observer.observe(mark);
    return () => observer.disconnect();
  }, [store, shown, isLoading]);
  return end;
}
