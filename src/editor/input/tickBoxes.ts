import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';

/** Ticking a box leaves the cursor where one is writing. The browser would take it to the line of the box. */
export const tickBoxes = createExtension({
  key: 'tickBoxes',
  prosemirrorPlugins: [
    new Plugin({
      props: {
        handleDOMEvents: {
          mousedown(_, event) {
            const isBox =
              event.target instanceof HTMLInputElement && event.target.type === 'checkbox';
            if (isBox) event.preventDefault();
            return isBox;
          },
        },
      },
    }),
  ],
});
