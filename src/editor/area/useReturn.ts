import { TextSelection } from 'prosemirror-state';
import { useEffect, useLayoutEffect } from 'react';
import { isFocusLost } from '../../ui/focusOnwards';
import type { RichEditor } from '../schema';

/** Where somebody was writing when a text left the screen under their hands. */
let left: { block: string; offset: number } | null = null;

/**
 * A colleague may delete a text in which somebody writes, and take it back at once: then the cursor is back
 * as well, unless the person has gone elsewhere.
 */
export function useReturn(editor: RichEditor, isOpen: boolean): void {
  useLayoutEffect(
    () => () => {
      if (editor.isFocused()) left = placeOfCursor(editor);
    },
    [editor],
  );
  useEffect(() => {
    if (!isOpen || !left || !isFocusLost()) return;
    const { block, offset } = left;
    editor.prosemirrorState.doc.descendants((node, at) => {
      if (node.attrs.id !== block) return left !== null;
      left = null;
      editor.transact((tr) =>
        tr.setSelection(TextSelection.near(tr.doc.resolve(at + Math.min(offset, node.nodeSize)))),
      );
      editor.focus();
      return false;
    });
  }, [editor, isOpen]);
}

function placeOfCursor({ prosemirrorState }: RichEditor): typeof left {
  const { $head } = prosemirrorState.selection;
  for (let depth = $head.depth; depth > 0; depth--) {
    const { id } = $head.node(depth).attrs;
    if (id) return { block: id, offset: $head.pos - $head.before(depth) };
  }
  return null;
}
