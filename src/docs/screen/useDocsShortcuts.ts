import { useEffect, useEffectEvent, useRef } from 'react';
import { flushTypedTexts } from '../../backend/typedText';
import type { DocsActions, DocsHost, DocsOverlay, DocsTabs } from '../contexts';
import { SEARCH_FIELD } from '../tree/searchField';

interface Section {
  host: DocsHost;
  tabs: DocsTabs;
  actions: DocsActions;
  overlay: DocsOverlay | null;
}

/** Two presses of the search key that follow each other this quickly search all texts. */
const TWICE_MS = 400;
const OVERLAY_FIELD = '[aria-modal] [data-foco]';

/** The keys of the section, while it is on the screen. */
export function useDocsShortcuts({ host, tabs, actions, overlay }: Section) {
  const lastSearch = useRef(0);

  function search(event: KeyboardEvent) {
    const now = Date.now();
    const isSecond = now - lastSearch.current < TWICE_MS;
    lastSearch.current = now;
    event.preventDefault();
    if (overlay) {
      event.stopImmediatePropagation();
      // From what was found back to what is looked for.
      if (overlay.what === 'search') document.querySelector<HTMLElement>(OVERLAY_FIELD)?.focus();
      return;
    }
    const field = document.getElementById(SEARCH_FIELD);
    if (isSecond || (field && field === document.activeElement)) {
      // Whatever else searches must not take the focus back.
      event.stopImmediatePropagation();
      return actions.show({ what: 'search' });
    }
    // What is open is searched by its own bar.
    const hasBar = tabs.activeTab?.type === 'document' || tabs.activeTab?.type === 'recap';
    if (!hasBar) field?.focus();
  }

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (!event.metaKey || event.altKey || event.shiftKey) return;
    if (event.key === 'f') search(event);
    if (event.key === 's') {
      event.preventDefault();
      void flushTypedTexts();
    }
    if (event.key === 'n' && host.canWrite) {
      event.preventDefault();
      if (!overlay) actions.createHere('document');
    }
  });
  useEffect(() => {
    if (!host.isActive) return;
    const listener = (event: KeyboardEvent) => onKeyDown(event);
    // Before the bar of an open text hears of it.
    window.addEventListener('keydown', listener, true);
    return () => window.removeEventListener('keydown', listener, true);
  }, [host.isActive]);
}
