import { createExtension } from '@blocknote/core';

const LIST_ITEM = /^(?:bullet|numbered|check)ListItem$/;

/** Enter on an empty item of a list in a list goes one level up. The framework would end the inner list where it is. */
export const leaveList = createExtension({
  key: 'leaveList',
  runsBefore: ['default'],
  keyboardShortcuts: {
    Enter({ editor }) {
      const { block, parentBlock } = editor.getTextCursorPosition();
      const isEmptyItem =
        LIST_ITEM.test(block.type) && !editor.prosemirrorState.selection.$from.parent.content.size;
      if (!isEmptyItem || !LIST_ITEM.test(parentBlock?.type ?? '')) return false;
      editor.unnestBlock();
      return true;
    },
  },
});
