import { createExtension } from '@blocknote/core';
import type { RichEditor } from '../schema';
import type { Slot } from '../slot';

/** Tab and Shift+Tab over several selected blocks; over one they are the framework's. */
export function multiIndent(): Slot {
  return {
    extension: createExtension({
      key: 'multiIndent',
      runsBefore: ['default'],
      keyboardShortcuts: {
        Tab: ({ editor }) => moveSelected(editor, 'nestBlock'),
        'Shift-Tab': ({ editor }) => moveSelected(editor, 'unnestBlock'),
      },
    }),
  };
}

/** Answers whether any block moved. Those that can't stay where they are. */
function moveSelected(
  editor: Pick<RichEditor, 'getSelection' | 'transact' | 'setTextCursorPosition'> &
    Record<'nestBlock' | 'unnestBlock', () => void>,
  move: 'nestBlock' | 'unnestBlock',
): boolean {
  const ids = (editor.getSelection()?.blocks ?? []).map(({ id }) => id);
  if (ids.length < 2) return false;
  // Lifted last first, none becomes the child of another.
  if (move === 'unnestBlock') ids.reverse();
  return editor.transact((change) => {
    const { doc } = change;
    for (const id of ids) {
      editor.setTextCursorPosition(id, 'start');
      editor[move]();
    }
    return change.doc !== doc;
  });
}
