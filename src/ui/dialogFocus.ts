import { type RefObject, useLayoutEffect } from 'react';

const FOCUSABLE =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [contenteditable="true"], [tabindex]:not([tabindex="-1"])';

/**
 * While a dialog is open the keyboard works in it, and afterwards where it was before. The panel
 * must be focusable by program (tabIndex -1); what it holds under "data-foco" gets the focus first.
 */
export function useDialogFocus(panel: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const box = panel.current;
    if (!box) return;
    const before = document.activeElement;
    if (!box.contains(before)) {
      (box.querySelector<HTMLElement>('[data-foco]:not(:disabled)') ?? box).focus({
        preventScroll: true,
      });
    }

    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key === 'Tab' && !event.defaultPrevented) keepInside(box, event);
    };
    box.addEventListener('keydown', onKeyDown);
    return () => {
      box.removeEventListener('keydown', onKeyDown);
      const now = document.activeElement;
      const isLost = now === null || now === document.body || box.contains(now);
      if (isLost && before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  }, [panel]);
}

function keepInside(box: HTMLElement, event: KeyboardEvent) {
  const stops = [...box.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
    (stop) => stop.tabIndex >= 0 && stop.getClientRects().length > 0,
  );
  const edge = event.shiftKey ? stops[0] : stops.at(-1);
  const now = document.activeElement;
  if (edge && now !== edge && !(event.shiftKey && now === box)) return;
  event.preventDefault();
  (event.shiftKey ? stops.at(-1) : stops[0])?.focus();
}
