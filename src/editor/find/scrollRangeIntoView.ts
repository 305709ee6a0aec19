/** Puts a part of a text into the middle of what scrolls it. */
export function scrollRangeIntoView(range: Range) {
  const start = range.startContainer;
  const parent = start instanceof Element ? start : start.parentElement;
  const scroller = scrollerOf(parent);
  if (!scroller) {
    parent?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    return;
  }
  const [text, frame] = [range.getBoundingClientRect(), scroller.getBoundingClientRect()];
  // Measured with the interface zoom, which lengths to scroll don't have.
  const zoom = frame.height / scroller.offsetHeight || 1;
  const top = (text.top - frame.top - (frame.height - text.height) / 2) / zoom;
  scroller.scrollTo({ top: scroller.scrollTop + top, behavior: 'smooth' });
}

function scrollerOf(element: Element | null): HTMLElement | null {
  for (let at = element; at; at = at.parentElement) {
    const isTaller = at.scrollHeight > at.clientHeight;
    if (isTaller && /auto|scroll/.test(getComputedStyle(at).overflowY)) return at as HTMLElement;
  }
  return null;
}
