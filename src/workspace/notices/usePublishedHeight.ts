import { useLayoutEffect, useRef } from 'react';
import { getCssZoom } from '../../platform/detect';
import { bottomNotice } from '../../ui/bottomNotices';

const PROPERTY = '--qv-float-stack';
const FROM_THE_EDGE = 12;

/** Tells the page how high its corner is taken, for whatever else floats at the bottom. */
export function usePublishedHeight() {
  const element = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { current } = element;
    if (!current) return;
    const root = document.documentElement.style;
    const publish = () => {
      const { height } = current.getBoundingClientRect();
      if (height <= 0.5) root.removeProperty(PROPERTY);
      else root.setProperty(PROPERTY, `${Math.round(FROM_THE_EDGE + height / getCssZoom())}px`);
    };
    const observer = new ResizeObserver(publish);
    observer.observe(current);
    const leave = bottomNotice(current);
    return () => {
      leave?.();
      observer.disconnect();
      root.removeProperty(PROPERTY);
    };
  }, []);
  return element;
}
