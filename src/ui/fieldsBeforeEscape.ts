import { type RefObject, useCallback, useLayoutEffect, useRef } from 'react';
import { isTextEntry } from './textEntry';

/**
 * Escape belongs first to the field of a dialog that somebody writes in: the field may take back what
 * was typed, and else is left. Only the next Escape closes the dialog. A field that got the focus by
 * itself, and holds nothing new, is no reason to wait. Answers whether Escape belongs to a field now.
 */
export function useFieldsBeforeEscape(dialog: RefObject<HTMLElement | null>): () => boolean {
  /** Where the person went or typed. */
  const visited = useRef<Element | null>(null);
  const isWriting = useCallback(() => {
    const field = document.activeElement;
    return field === visited.current && isTextEntry(field);
  }, []);

  useLayoutEffect(() => {
    const box = dialog.current;
    if (!box) return;
    const onVisit = (event: Event) => {
      if (event instanceof KeyboardEvent && event.key !== 'Tab') return;
      visited.current = document.activeElement;
    };
    // After the field itself, and before the shortcuts of the page.
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.isComposing || !isWriting()) return;
      event.stopPropagation();
      if (!event.defaultPrevented) box.focus({ preventScroll: true });
    };
    const visits = ['pointerup', 'keyup', 'input'] as const;
    for (const visit of visits) box.addEventListener(visit, onVisit);
    document.addEventListener('keydown', onKeyDown);
    return () => {
      for (const visit of visits) box.removeEventListener(visit, onVisit);
      document.removeEventListener('keydown', onKeyDown);
    };
  }, [dialog, isWriting]);

  return isWriting;
}
