import { type RefObject, useLayoutEffect } from 'react';
import { isOnTop } from './overlays';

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
    const stopHolding = holdFocus(box);
    let lastKey: KeyboardEvent | undefined;
    const onAnyKey = (event: KeyboardEvent) => {
      lastKey = event;
    };
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key === 'Tab' && !event.defaultPrevented && isOnTop(box)) keepInside(box, event);
    };
    window.addEventListener('keydown', onAnyKey, true);
    document.addEventListener('keydown', onKeyDown);
    return () => {
      stopHolding();
      window.removeEventListener('keydown', onAnyKey, true);
      document.removeEventListener('keydown', onKeyDown);
      const now = document.activeElement;
      const isLost = now === null || now === document.body || box.contains(now);
      if (!isLost || !(before instanceof HTMLElement)) return;
      before.focus({ preventScroll: true });
      // The Enter that has just closed it would go on to press what has the focus now.
      if (lastKey?.key === 'Enter' && lastKey.eventPhase !== Event.NONE) lastKey.preventDefault();
    };
  }, [panel]);
}

/**
 * The focus falls out of a dialog when what has it disappears or is switched off. Then the next step
 * takes it, if it says where; else the panel, which gives it back to what is switched on again.
 */
function holdFocus(box: HTMLElement): () => void {
  const wanted = () => box.querySelector<HTMLElement>('[data-foco]:not(:disabled)');
  const focus = (element: HTMLElement) => element.focus({ preventScroll: true });
  let first = wanted();
  let switchedOff: HTMLElement | null = null;
  if (!box.contains(document.activeElement)) focus(first ?? box);

  const observer = new MutationObserver(() => {
    const now = document.activeElement;
    if (now === box && switchedOff?.isConnected && !switchedOff.matches(':disabled')) {
      focus(switchedOff);
      switchedOff = null;
      return;
    }
    const isOff = now instanceof HTMLElement && now.matches(':disabled') && box.contains(now);
    if (!isOff && (now !== document.body || !isOnTop(box))) return;
    if (isOff) switchedOff = now;
    const next = wanted();
    focus(next && next !== first ? next : box);
    first = next;
  });
  observer.observe(box, { subtree: true, childList: true, attributeFilter: ['disabled'] });
  return () => observer.disconnect();
}

function keepInside(box: HTMLElement, event: KeyboardEvent) {
  const stops = [...box.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
    (stop) => stop.tabIndex >= 0 && stop.getClientRects().length > 0,
  );
  const edge = event.shiftKey ? stops[0] : stops.at(-1);
  const now = document.activeElement;
  const isInside = box.contains(now) && !(event.shiftKey && now === box);
  if (edge && now !== edge && isInside) return;
  event.preventDefault();
  (event.shiftKey ? stops.at(-1) : stops[0])?.focus();
}
