import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';

/**
 * A Tab that finds nothing to indent stays in the text: whoever pressed it once too often would write on
 * into nothing. After Escape it leaves, for those who go through the page by keyboard.
 */
export const holdTab = createExtension(() => {
  let mayLeave = false;
  const forget = () => {
    mayLeave = false;
  };
  return {
    key: 'holdTab',
    prosemirrorPlugins: [
      new Plugin({
        props: {
          handleDOMEvents: {
            keydown(_, { key }) {
              // Nobody here is asked for it.
              if (key === 'Tab' && mayLeave) return true;
              if (key !== 'Shift') mayLeave = key === 'Escape';
              return false;
            },
            mousedown: forget,
            blur: forget,
          },
        },
        view(view) {
          const { dom } = view;
          const hold = (event: KeyboardEvent) => {
            const { key, ctrlKey, metaKey, altKey, target } = event;
            const isTab = key === 'Tab' && !ctrlKey && !metaKey && !altKey;
            if (isTab && !mayLeave && target === dom && view.editable) event.preventDefault();
          };
          // Heard after the framework's own keys, by which lists and tables live.
          dom.addEventListener('keydown', hold);
          return { destroy: () => dom.removeEventListener('keydown', hold) };
        },
      }),
    ],
  };
});
