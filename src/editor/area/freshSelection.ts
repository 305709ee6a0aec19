import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';

/**
 * Copies, cuts and pastes at the cursor of this very moment. On a busy page the browser tells late where a key
 * has led it, and the paste would land where the cursor was before.
 */
export const freshSelection = createExtension({
  key: 'freshSelection',
  prosemirrorPlugins: [
    new Plugin({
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

const CLIPBOARD = ['copy', 'cut', 'paste'];
