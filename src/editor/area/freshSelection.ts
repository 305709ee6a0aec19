import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';

/**
 * Copies, cuts and pastes at the cursor of this very moment. On a busy page the browser tells late where a key
 * has led it, and the paste would land where the cursor was before. A key that leads to the very beginning right
 * after the click into the text counts, too: the library would take it for a jump of the browser's own.
 */
export const freshSelection = createExtension({
  key: 'freshSelection',
  prosemirrorPlugins: [
    new Plugin({
      props: { handleDOMEvents: { keydown: forgetFocus } },
      view({ dom }) {
        const page = dom.ownerDocument;
        const tell = ({ target }: Event) => {
          if (dom.contains(target as Node)) page.dispatchEvent(new Event('selectionchange'));
        };
        // Before those who hear of it around the text: they read the selection, too.
        for (const type of CLIPBOARD) page.addEventListener(type, tell, true);
        return {
          destroy() {
            for (const type of CLIPBOARD) page.removeEventListener(type, tell, true);
          },
        };
      },
    }),
  ],
});

function forgetFocus(view: EditorView): false {
  (view as unknown as { input: { lastFocus: number } }).input.lastFocus = 0;
  return false;
}

const CLIPBOARD = ['copy', 'cut', 'paste'];
