import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';
import type { RichEditor } from '../schema';
import { writeOnBelow } from './insertBlocks';

/** Three dashes on a line of their own are a divider. The first two have become one long dash by then. */
export const dividerOfDashes = createExtension(({ editor }) => ({
  key: 'dividerOfDashes',
  runsBefore: ['default'],
  prosemirrorPlugins: [
    new Plugin({
      props: {
        handleTextInput({ state }, _from, _to, typed) {
          if (typed !== '-' || state.selection.$from.parent.textContent !== '—') return false;
          const { block } = editor.getTextCursorPosition();
          if (block.type !== 'paragraph') return false;
          divide(editor as unknown as RichEditor, block.id);
          return true;
        },
      },
    }),
  ],
}));

function divide(editor: RichEditor, id: string) {
  editor.transact(() => {
    editor.updateBlock(id, { type: 'divider', content: undefined });
    writeOnBelow(editor, id);
  });
}
