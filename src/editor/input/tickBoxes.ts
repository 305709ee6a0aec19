import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import { lineAt } from '../together/lines';

const boxOf = ({ target }: Event) =>
  target instanceof HTMLInputElement && target.type === 'checkbox' ? target : null;

/** Ticking a box leaves the cursor where one is writing. The browser would take it to the line of the box. */
export const tickBoxes = createExtension(({ editor }) => ({
  key: 'tickBoxes',
  prosemirrorPlugins: [
    new Plugin({
      props: {
        handleDOMEvents: {
          mousedown(_, event) {
            const isBox = boxOf(event) !== null;
            if (isBox) event.preventDefault();
            return isBox;
          },
        },
      },
      /**
       * It ticks the line in which it stands. The framework goes by the id that this had when the box was drawn, which is
       * another one where the same text has been brought in anew.
       */
      view(view: EditorView) {
        const tick = (event: Event) => {
          const box = boxOf(event);
          const id = box && lineAt(view.state.doc, view.posAtDOM(box, 0));
          if (!box || typeof id !== 'string' || !editor.isEditable) return;
          event.stopPropagation();
          editor.updateBlock(id, { props: { checked: box.checked } });
        };
        view.dom.addEventListener('change', tick, { capture: true });
        return { destroy: () => view.dom.removeEventListener('change', tick, { capture: true }) };
      },
    }),
  ],
}));
