import { type RefObject, startTransition, useEffect, useState } from 'react';
import { afterFirstEditor } from './firstEditor';

/** Somebody who scrolls quickly is still met by the real thing. */
const AHEAD = '1600px';

/** Whether an element is in sight or soon may be, and how high it was when that ended. */
export function useIsNear(box: RefObject<HTMLElement | null>, first: boolean) {
  const [state, setState] = useState({ isNear: first, height: 0 });
  useEffect(() => {
    const element = box.current;
    if (!element) return;
    const observer = new IntersectionObserver(
      (entries) => {
        const isNear = entries.at(-1)?.isIntersecting ?? false;
        const height = element.offsetHeight;
        // An editor takes its time. Whoever is writing meanwhile comes first.
        startTransition(() =>
          setState((before) => (before.isNear === isNear ? before : { isNear, height })),
        );
      },
      { rootMargin: AHEAD, scrollMargin: AHEAD },
    );
    let isShown = true;
    void afterFirstEditor().then(() => isShown && observer.observe(element));
    return () => {
      isShown = false;
      observer.disconnect();
    };
  }, [box]);
  return state;
}
