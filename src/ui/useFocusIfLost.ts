import { type RefObject, useEffect, useRef } from 'react';
import { isFocusLost, restOn } from './focusOnwards';
import { useIsShown } from './shown';

/**
 * Whoever comes to an open item by the keyboard goes on there: what they pressed is hidden by now. For the
 * item's frame, which needs `tabIndex={-1}`.
 */
export function useFocusIfLost<Frame extends HTMLElement>(): RefObject<Frame | null> {
  const frame = useRef<Frame>(null);
  const isShown = useIsShown();
  useEffect(() => {
    if (isShown && frame.current && isFocusLost()) restOn(frame.current);
  }, [isShown]);
  return frame;
}
