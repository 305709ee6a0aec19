import { createExtension } from '@blocknote/core';
import { FormattingToolbarExtension } from '@blocknote/core/extensions';
import { TextSelection } from 'prosemirror-state';

/** Alt+F10 leads to the buttons for the selected text, or for the whole line. */
export const reachToolbar = createExtension({
  key: 'reachToolbar',
  runsBefore: ['default'],
  keyboardShortcuts: {
    'Alt-F10': ({ editor }) => {
      editor.transact((change) => {
        const { empty, $from } = change.selection;
        if (empty)
          change.setSelection(TextSelection.create(change.doc, $from.start(), $from.end()));
      });
      editor.getExtension(FormattingToolbarExtension)?.store.setState(true);
      takeToolbar(FRAMES);
      return true;
    },
  },
});

/** In so many frames it has been drawn. */
const FRAMES = 20;

function takeToolbar(frames: number) {
  const button = document.querySelector<HTMLElement>('.bn-formatting-toolbar button');
  if (button) button.focus();
  else if (frames > 0) requestAnimationFrame(() => takeToolbar(frames - 1));
}
