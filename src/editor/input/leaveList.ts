import { createExtension } from '@blocknote/core';

const LIST_ITEM = /^(?:bullet|numbered|check)ListItem$/;

/**
 * Enter on an empty item of a list in a list goes one level up. The framework would end the inner list where it is. On
 * an empty line at the end of what can be folded it goes on below that, where the framework would never leave.
 */
export const leaveList = createExtension({
  key: 'leaveList',
  runsBefore: ['default'],
  keyboardShortcuts: {
    Enter({ editor }) {
      const { block, parentBlock, nextBlock } = editor.getTextCursorPosition();
      if (!parentBlock || editor.prosemirrorState.selection.$from.parent.content.size) return false;
      const isInList = LIST_ITEM.test(block.type) && LIST_ITEM.test(parentBlock.type);
      const canFold = parentBlock.type === 'toggleListItem' || 'isToggleable' in parentBlock.props;
      const endsFolded = canFold && block.type === 'paragraph' && !nextBlock;
      if (!isInList && !endsFolded) return false;
      editor.unnestBlock();
      return true;
    },
  },
});
