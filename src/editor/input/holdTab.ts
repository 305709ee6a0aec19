import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';

/**
 * A Tab that finds nothing to indent stays in the text: whoever pressed it once too often would write on
 * into nothing. After Escape it leaves, for those who go through the page by keyboard.
 */
export const holdTab = createExtension(() => {
  let mayLeave = false;
  return {
    key: 'holdTab',
    prosemirrorPlugins: [
      new Plugin({
        props: {
          handleDOMEvents: {
            keydown(_, { key }) {
              if (key !== 'Tab' && key !== 'Shift') mayLeave = key === 'Escape';
              return false;
            },
          },
          handleKeyDown: (_, { key, ctrlKey, metaKey, altKey }) =>
            key === 'Tab' && !ctrlKey && !metaKey && !altKey && !mayLeave,
        },
      }),
    ],
  };
});
