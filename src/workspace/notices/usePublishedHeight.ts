import { useLayoutEffect, useRef } from 'react';
import { bottomNotice } from '../../ui/bottomNotices';
import { publishHeight } from '../../ui/publishHeight';

/** For the corner of the page, from which whatever else floats at the bottom keeps clear. */
export function usePublishedHeight() {
  const element = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { current } = element;
    if (!current) return;
    const stops = [publishHeight('--qv-float-stack', current), bottomNotice(current)];
    return () => {
      for (const stop of stops) stop?.();
    };
  }, []);
  return element;
}
