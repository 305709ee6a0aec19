import { useEffect } from 'react';
import { traducir } from '../../i18n';
import type { Board } from './context';

/** Names for screen readers, where the drawing component gives none. */
export function useNames(board: Board | null) {
  const container = board?.container;
  useEffect(() => {
    const menu = container?.querySelector('.main-menu-trigger');
    menu?.setAttribute('aria-label', traducir('Menú del canvas'));
  });
  useEffect(() => {
    if (!container) return;
    const onFocus = ({ target }: FocusEvent) => {
      if (!(target instanceof Element) || !target.matches('.excalidraw-wysiwyg')) return;
      target.setAttribute('aria-label', traducir('Texto'));
    };
    container.addEventListener('focusin', onFocus);
    return () => container.removeEventListener('focusin', onFocus);
  }, [container]);
}
