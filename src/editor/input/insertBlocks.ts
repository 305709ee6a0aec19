import type { PartialRichBlock, RichBlock, RichEditor } from '../schema';

/** Puts blocks where the cursor is, in place of an empty line or after the line, and the cursor behind them. */
export function insertAtCursor(editor: RichEditor, blocks: PartialRichBlock[]): RichBlock[] {
  if (blocks.length === 0) return [];
  const { block } = editor.getTextCursorPosition();
  const placed = isEmptyLine(block)
    ? editor.replaceBlocks([block], blocks).insertedBlocks
    : editor.insertBlocks(blocks, block, 'after');
  const last = placed.at(-1);
  if (last) editor.setTextCursorPosition(last, 'end');
  return placed;
}

/** A paragraph that nothing is lost with. */
export const isEmptyLine = (block: PartialRichBlock | undefined) =>
  block?.type === 'paragraph' && !block.content?.length && !block.children?.length;
