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
        const tell = () => dom.ownerDocument.dispatchEvent(new Event('selectionchange'));
        for (const type of CLIPBOARD) dom.addEventListener(type, tell, true);
        return {
          destroy() {
            for (const type of CLIPBOARD) dom.removeEventListener(type, tell, true);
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
