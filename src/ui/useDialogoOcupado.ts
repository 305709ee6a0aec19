import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * For the element of a dialog that is busy at times. The controls are off meanwhile, and the focus
 * would fall out of the dialog with them: the dialog itself keeps it, and gives it back afterwards.
 */
export function useDialogoOcupado(busy: boolean): RefObject<HTMLDivElement | null> {
  const dialog = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const box = dialog.current;
    if (!busy || !box) return;
    const before = document.activeElement;
    box.setAttribute('aria-busy', 'true');
    if (box.contains(before) && before?.matches(':disabled')) box.focus({ preventScroll: true });
    return () => {
      box.removeAttribute('aria-busy');
      const isStillHere = document.activeElement === box && before instanceof HTMLElement;
      if (isStillHere) before.focus({ preventScroll: true });
    };
  }, [busy]);
  return dialog;
}
