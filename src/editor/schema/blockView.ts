import type { BlockNoteEditor } from '@blocknote/core';
import { useState } from 'react';

/** What the view of an own block is given. It changes its block only through the editor. */
export interface BlockViewProps<Props> {
  block: { id: string; props: Props };
  // biome-ignore lint/suspicious/noExplicitAny: the framework names the schema of one block here, which no schema of an editor fits.
  editor: BlockNoteEditor<any, any, any>;
}

/**
 * Whether the source of a block is being written. A block without one starts with that, until somebody
 * writes it; only where the person is writing anyway does it take the focus.
 */
export function useSourceOpen(editor: BlockViewProps<unknown>['editor'], source: string) {
  const [state, setState] = useState(() => ({
    source,
    isOpen: !source.trim(),
    takesFocus: editor.isFocused(),
  }));
  if (state.source !== source) {
    setState({ ...state, source, isOpen: state.isOpen && state.source.trim() !== '' });
  }
  const setOpen = (isOpen: boolean) => setState({ source, isOpen, takesFocus: true });
  return { ...state, setOpen };
}

/** Puts the cursor behind a block whose source was being written, on a line that takes words. */
export function goOnBelow(editor: BlockViewProps<unknown>['editor'], id: string) {
  const block = editor.getBlock(id);
  if (!block) return;
  const next = editor.getNextBlock(block);
  const line = Array.isArray(next?.content)
    ? next
    : editor.insertBlocks([{ type: 'paragraph' }], block, 'after')[0];
  if (line) editor.setTextCursorPosition(line, 'start');
  editor.focus();
}
