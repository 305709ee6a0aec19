import { type EditorState, Selection } from 'prosemirror-state';
import type { Bloque } from '../../records/richContent';
import type { PartialRichBlock, RichBlock, RichEditor } from '../schema';

/** Puts blocks where the cursor is, in place of an empty line or after the line, and the cursor behind them. */
export function insertAtCursor(editor: RichEditor, given: readonly Bloque[]): RichBlock[] {
  const blocks = given as PartialRichBlock[];
  if (blocks.length === 0) return [];
  const { block } = editor.getTextCursorPosition();
  const placed = isEmptyLine(block)
    ? editor.replaceBlocks([block], blocks).insertedBlocks
    : editor.insertBlocks(blocks, block, 'after');
  const last = placed.at(-1);
  if (last) editor.setTextCursorPosition(last, 'end');
  return placed;
}

/** The same in the place of what is selected. */
export function insertOverSelected(editor: RichEditor, blocks: readonly Bloque[]) {
  if (blocks.length === 0) return;
  editor.transact(({ selection }) => {
    // Behind a table nothing takes the place of the words in its cells.
    if (!selection.$from.parent.type.name.startsWith('table')) deleteSelected(editor);
    insertAtCursor(editor, blocks);
  });
}

/** Takes out what is selected. Where that is the whole text, it leaves a line that blocks can take the place of. */
export function deleteSelected(editor: RichEditor) {
  editor.transact((change) => {
    if (isAllSelected(change)) {
      const [line] = editor.replaceBlocks(editor.document, [{ type: 'paragraph' }]).insertedBlocks;
      if (line) editor.setTextCursorPosition(line);
    } else if (!change.selection.empty) change.deleteSelection();
  });
}

/** The cells of a table that stands alone don't count: they take what is pasted. */
export const isAllSelected = ({ doc, selection }: Pick<EditorState, 'doc' | 'selection'>) =>
  !selection.empty &&
  !('$anchorCell' in selection) &&
  selection.from <= Selection.atStart(doc).from &&
  selection.to >= Selection.atEnd(doc).to;

/** A paragraph that nothing is lost with. */
export const isEmptyLine = (block: PartialRichBlock | undefined) =>
  block?.type === 'paragraph' && !block.content?.length && !block.children?.length;

/** What is read next, wherever it lies. */
export function blockAfter(editor: RichEditor, block: RichBlock): RichBlock | undefined {
  if (block.children[0]) return block.children[0];
  for (let at: RichBlock | undefined = block; at; at = editor.getParentBlock(at)) {
    const next = editor.getNextBlock(at);
    if (next) return next;
  }
}

/** Puts the cursor on an empty line right below a block. */
export function writeOnBelow(editor: RichEditor, id: string) {
  const next = editor.getNextBlock(id);
  const line = isEmptyLine(next)
    ? next
    : editor.insertBlocks([{ type: 'paragraph' }], id, 'after')[0];
  if (line) editor.setTextCursorPosition(line);
}

/** Puts the cursor on an empty line at the end of the text. */
export function writeAtEnd(editor: RichEditor) {
  const last = editor.document.at(-1);
  if (last && isEmptyLine(last)) editor.setTextCursorPosition(last);
  else if (last) writeOnBelow(editor, last.id);
}

/**
 * Puts blocks behind another one; where that is gone by now, at the end. An image gets lines around it that
 * can be written on. Answers the id of the last block.
 */
export function insertAfter(
  editor: RichEditor,
  targetId: string | null,
  blocks: readonly Bloque[],
): string | null {
  return editor.transact(() => {
    const target = (targetId && editor.getBlock(targetId)) || editor.document.at(-1);
    if (!target) return null;
    const placed = editor.insertBlocks(blocks as PartialRichBlock[], target, 'after');
    for (const { id, type } of placed) if (type === 'image') openAround(editor, id);
    return placed.at(-1)?.id ?? null;
  });
}

function openAround(editor: RichEditor, id: string) {
  const line: PartialRichBlock = { type: 'paragraph' };
  if (!editor.getPrevBlock(id)) editor.insertBlocks([line], id, 'before');
  if (!editor.getNextBlock(id)) editor.insertBlocks([line], id, 'after');
}
