import type { MouseEvent } from 'react';
import { writeAtEnd } from '../input/insertBlocks';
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
  writeAtEnd(editor);
  editor.focus();
}
