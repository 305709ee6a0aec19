import { type RefObject, useLayoutEffect } from 'react';

/**
 * The keyboard works in this box while it is open, and afterwards where it was before. It begins at what is
 * current there. The box needs `tabIndex={-1}`.
 */
export function useKeyboardWithin(within: RefObject<HTMLElement | null>, isOpen: boolean) {
  useLayoutEffect(() => {
    const box = within.current;
    if (!isOpen || !box) return;
    const before = document.activeElement;
    const current = box.querySelector<HTMLElement>('[aria-current="true"]');
    (current ?? box).focus({ preventScroll: true });
    return () => {
      const now = document.activeElement;
      // What had it may have gone already.
      const isLost = now === null || now === document.body || box.contains(now);
      if (isLost && before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  }, [within, isOpen]);
}
