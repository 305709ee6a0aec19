import { type RefObject, useLayoutEffect } from 'react';

/** What lies under a panel that covers its section is out of reach for the keyboard and for screen readers, too. */
export function useCovering(panel: RefObject<HTMLElement | null>, covers: boolean): void {
  useLayoutEffect(() => {
    const box = panel.current;
    const around = box?.parentElement;
    if (!covers || !around) return;
    // Where the panel was asked for from what it now covers.
    const hasFocusUnder =
      !box.contains(document.activeElement) && around.contains(document.activeElement);
    const cover = () => {
      for (const other of around.children) {
        if (other instanceof HTMLElement && other !== box) other.inert = true;
      }
    };
    cover();
    if (hasFocusUnder) box.querySelector('button')?.focus({ preventScroll: true });
    const observer = new MutationObserver(cover);
    observer.observe(around, { childList: true });
    return () => {
      observer.disconnect();
      for (const other of around.children) if (other instanceof HTMLElement) other.inert = false;
    };
  }, [panel, covers]);
}
