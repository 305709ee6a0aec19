import { type RefObject, useEffect, useState } from 'react';

/** Whether an element is in sight, soon may be, or has been: from then on it is drawn whole. `now` says that it will be. */
export function useOnceNear(
  element: RefObject<Element | null>,
  now: boolean,
  ahead = '600px',
): boolean {
  const [isNear, setNear] = useState(now);
  if (now && !isNear) setNear(true);
  useEffect(() => {
    if (isNear || !element.current) return;
    const observer = new IntersectionObserver(
      (entries) => entries.some(({ isIntersecting }) => isIntersecting) && setNear(true),
      { rootMargin: ahead, scrollMargin: ahead },
    );
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [element, isNear, ahead]);
  return isNear;
}
