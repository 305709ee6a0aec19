import { type RefObject, useCallback, useLayoutEffect, useRef } from 'react';
import { isTextEntry } from './textEntry';

/**
 * Escape belongs first to the field of a dialog that somebody writes in: the field may take back what
 * was typed, and else is left. Only the next Escape closes the dialog. A field that got the focus by
 * itself, and holds nothing new, is no reason to wait. Answers whether Escape belongs to a field now.
 */
export function useFieldsBeforeEscape(dialog: RefObject<HTMLElement | null>): () => boolean {
  const untouched = useRef<Element | null>(null);
  const isWriting = useCallback(() => {
    const field = document.activeElement;
    if (field === untouched.current || !dialog.current?.contains(field)) return false;
    return isTextEntry(field);
  }, [dialog]);

  useLayoutEffect(() => {
    const box = dialog.current;
    if (!box) return;
    untouched.current = document.activeElement;
    const onInput = ({ target }: Event) => {
      if (target === untouched.current) untouched.current = null;
    };
    // After the field itself, and before the shortcuts of the page.
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.isComposing || !isWriting()) return;
      event.stopPropagation();
      if (!event.defaultPrevented) box.focus({ preventScroll: true });
    };
    box.addEventListener('input', onInput);
    document.addEventListener('keydown', onKeyDown);
    return () => {
      box.removeEventListener('input', onInput);
      document.removeEventListener('keydown', onKeyDown);
    };
  }, [dialog, isWriting]);

  return isWriting;
}
