/** Calls back whenever another part of what scrolls may be seen. Returns the function that stops it. */
export function followScroll(scroller: HTMLElement, look: () => void): () => void {
  const observer = new ResizeObserver(look);
  observer.observe(scroller);
  scroller.addEventListener('scroll', look, { passive: true });
  return () => {
    observer.disconnect();
    scroller.removeEventListener('scroll', look);
  };
}
