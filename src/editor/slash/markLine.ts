import { markerLength } from '../../records/lineMarkers';
import { insertAtCursor } from '../input/insertBlocks';
import type { RichEditor, RichInline } from '../schema';

/** Declares the line under the cursor, in place of what it was declared as. The rest of it stays. */
export function markLine(editor: RichEditor, marker: string) {
  const { block } = editor.getTextCursorPosition();
  const written = { type: 'text' as const, text: `${marker} `, styles: {} };
  if (!Array.isArray(block.content) || block.type === 'codeBlock') {
    insertAtCursor(editor, [{ type: 'paragraph', content: [written] }]);
    return;
  }
  editor.updateBlock(block, { content: [written, ...withoutMarker(block.content)] });
  editor.setTextCursorPosition(block, 'end');
}

function withoutMarker(line: readonly RichInline[]): RichInline[] {
  const [first, ...rest] = line;
  if (first?.type !== 'text') return [...line];
  const text = first.text.slice(markerLength(first.text));
  return text ? [{ ...first, text }, ...rest] : rest;
}
