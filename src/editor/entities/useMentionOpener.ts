import type { ReactNode, RefObject } from 'react';
import type { MentionClick } from '../types';

interface Options {
  clic?: MentionClick;
  activo?: boolean;
}

/** Gives the entity pills inside an element their card, to be drawn in it, and opens the atlas on a click. */
export function useMentionOpener(
  _container: RefObject<HTMLElement | null>,
  _options: Options = {},
): ReactNode {
  return null;
}
