import { getCssZoom } from '../platform/detect';

const FROM_THE_EDGE = 12;

/** Tells the page how high its corner is taken by an element, for whatever else stands at the bottom. */
export function publishHeight(property: `--${string}`, element: HTMLElement): () => void {
  const root = document.documentElement.style;
  const publish = () => {
    const { height } = element.getBoundingClientRect();
    if (height <= 0.5) root.removeProperty(property);
    else root.setProperty(property, `${Math.round(FROM_THE_EDGE + height / getCssZoom())}px`);
  };
  const observer = new ResizeObserver(publish);
  observer.observe(element);
  return () => {
    observer.disconnect();
    root.removeProperty(property);
  };
}
