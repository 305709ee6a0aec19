import { useEffect, useState } from 'react';
import { getCssZoom } from '../../../platform/detect';
import { isTextEntry } from '../../../ui/textEntry';

/** A lower page, such as a phone's above its keyboard, has no room for a text and the tour. */
const ROOM = 600;
const EDGE = 8;
/** On a narrow screen the example takes two lines. */
const HEIGHT = 64;

const look = (): number | null => {
  const field = document.activeElement;
  const height = window.visualViewport?.height ?? window.innerHeight;
  if (height >= ROOM || !isTextEntry(field) || !field.closest('#root')) return null;
  const { top, bottom } = lineIn(field);
  const isFree = bottom < EDGE || top > EDGE + HEIGHT;
  return isFree ? EDGE : Math.round(bottom / getCssZoom()) + EDGE;
};

/** The line of a text that somebody writes in, or the whole field. */
function lineIn(field: Element): DOMRect {
  const node = window.getSelection()?.anchorNode;
  const element = node instanceof Element ? node : node?.parentElement;
  return (element?.closest('.bn-inline-content') ?? field).getBoundingClientRect();
}

/**
 * While the person writes in the page where the tour would stand over that: how far down its example is shown, at the
 * top or below the line that it would cover. Null at any other time.
 */
export function useExampleTop(): number | null {
  const [top, setTop] = useState(look);
  useEffect(() => {
    const events = new AbortController();
    const { signal } = events;
    const update = () => setTop(look);
    for (const type of ['focusin', 'focusout', 'selectionchange']) {
      document.addEventListener(type, update, { signal });
    }
    window.addEventListener('scroll', update, { signal, capture: true, passive: true });
    window.addEventListener('resize', update, { signal });
    window.visualViewport?.addEventListener('resize', update, { signal });
    return () => events.abort();
  }, []);
  return top;
}
