import type { MouseEvent } from 'react';
import type { EditorParts } from './useEditor';

/** A press on the empty sheet below the text goes on writing there, also after a table or a picture. */
export function writeBelow(editor: EditorParts['editor'], event: MouseEvent<HTMLElement>) {
  const text = editor.domElement;
  if (!text || !editor.isEditable || event.button !== 0) return;
  const isBelow = event.clientY > text.getBoundingClientRect().bottom;
  // What else lies on the sheet has presses of its own.
  const isSheet = event.target !== text && (event.target as Element).contains(text);
  if (!isBelow || !isSheet) return;
  event.preventDefault();
  const last = editor.document.at(-1);
  if (!last) return;
  const isEmpty = last.type === 'paragraph' && last.content.length === 0;
  editor.transact(() => {
    const [line] = isEmpty ? [last] : editor.insertBlocks([{ type: 'paragraph' }], last, 'after');
    if (line) editor.setTextCursorPosition(line, 'end');
  });
  editor.focus();
}
