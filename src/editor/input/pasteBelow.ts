import { createExtension, fragmentToBlocks } from '@blocknote/core';
import { Plugin, TextSelection } from 'prosemirror-state';
import type { RichBlock, RichBlocks, RichEditor, RichInlines, RichStyles } from '../schema';
import { deleteSelected, insertAtCursor, isAllSelected, writeOnBelow } from './insertBlocks';

/**
 * Cells, pictures and dividers that are pasted into a line stand below it, and below them what followed the cursor. The
 * framework hangs them under the line, which is right in a list alone.
 */
export const pasteBelow = createExtension(({ editor: framework }) => {
  const editor = framework as unknown as RichEditor;
  const hasWords = ({ type }: RichBlock) => editor.schema.blockSchema[type].content === 'inline';
  const standsAlone = ({ type }: RichBlock) =>
    ['none', 'table'].includes(editor.schema.blockSchema[type].content);
  return {
    key: 'pasteBelow',
    runsBefore: ['default'],
    prosemirrorPlugins: [
      new Plugin({
        props: {
          handlePaste({ state }, _event, { content }) {
            const { block } = editor.getTextCursorPosition();
            const blocks = fragmentToBlocks<RichBlocks, RichInlines, RichStyles>(content);
            const isInLine = hasWords(block) && !block.type.endsWith('ListItem');
            const hasPlace = isInLine || isAllSelected(state);
            if (!hasPlace || !blocks[0] || !standsAlone(blocks[0])) return false;
            editor.transact((change) => {
              deleteSelected(editor);
              const { $from, from } = change.selection;
              if ($from.parentOffset < $from.parent.content.size) {
                const { type } = $from.node(-1);
                change
                  .split(from, 2, [{ type }])
                  .setSelection(TextSelection.create(change.doc, from));
              }
              const last = insertAtCursor(editor, blocks).at(-1);
              if (last && standsAlone(last)) writeOnBelow(editor, last.id);
              change.scrollIntoView();
            });
            return true;
          },
        },
      }),
    ],
  };
});
