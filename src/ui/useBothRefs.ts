import { type RefCallback, type RefObject, useCallback } from 'react';

/**
 * One `ref` for two who want the same element. It is the same function at every drawing: the element must be known
 * while its contents mount.
 */
export const useBothRefs = <Kind extends HTMLElement>(
  ref: RefObject<Kind | null>,
  other: RefCallback<Kind>,
): RefCallback<Kind> =>
  useCallback(
    (element) => {
      ref.current = element;
      other(element);
    },
    [ref, other],
  );
