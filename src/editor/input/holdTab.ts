import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';

/**
 * A Tab that finds nothing to indent stays in the text: whoever pressed it once too often would write on
 * into nothing. It leaves after Escape, and goes on through the page where it had only come by.
 */
export const holdTab = createExtension(() => {
  let mayLeave = false;
  let wasPressed = false;
  const forget = () => {
    mayLeave = false;
    wasPressed = false;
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
              wasPressed = true;
              return false;
            },
            // Of a Tab that was pressed elsewhere, and has just led here.
            keyup(_, { key }) {
              if (key === 'Tab' && !wasPressed) mayLeave = true;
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
