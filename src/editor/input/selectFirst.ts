import { createExtension, getNodeById } from '@blocknote/core';
import { NodeSelection, type Selection } from 'prosemirror-state';
import { pageRange } from '../drawing/pageRange';
import { isFolded, unfold } from '../find/folds';
import type { RichBlock, RichEditor } from '../schema';
import { blockAfter, isEmptyLine } from './insertBlocks';

/**
 * Delete above a picture, a table or a divider, and Backspace below one, select it first: the framework would
 * take it out at once. An empty line above it, which one only wants to get rid of, goes instead. What is folded there
 * opens first: a line that is joined to it would vanish.
 */
export const selectFirst = createExtension(() => {
  /** A table that was selected here, and not cell by cell: the next press means the whole of it. */
  let table: { id: string; selection: Selection } | null = null;

  const press = (editor: RichEditor, isForward: boolean): boolean => {
    const { selection } = editor.prosemirrorState;
    if (table?.selection.eq(selection)) {
      editor.removeBlocks([table.id]);
      return true;
    }
    const { block } = editor.getTextCursorPosition();
    const { $from, empty } = selection;
    const edge = isForward ? $from.parent.content.size : 0;
    if (!empty || !$from.parent.isTextblock || $from.parentOffset !== edge) return false;
    if (kindOf(editor, block) === 'table') return false;
    const neighbour = isForward ? blockAfter(editor, block) : blockBefore(editor, block);
    if (neighbour && (isForward || block.type === 'paragraph') && open(editor, neighbour)) {
      return true;
    }
    if (!neighbour || !['none', 'table'].includes(kindOf(editor, neighbour))) return false;
    if (isForward && isEmptyLine(block)) {
      editor.removeBlocks([block]);
      editor.setTextCursorPosition(neighbour, 'start');
      return true;
    }
    // Anything else loses its own look first.
    if (!isForward && (block.type !== 'paragraph' || isEmptyLine(block))) return false;
    const selected = select(editor, neighbour);
    table = neighbour.type === 'table' ? { id: neighbour.id, selection: selected } : null;
    return true;
  };
  return {
    key: 'selectFirst',
    runsBefore: ['default'],
    keyboardShortcuts: {
      Delete: ({ editor }) => press(editor as unknown as RichEditor, true),
      Backspace: ({ editor }) => press(editor as unknown as RichEditor, false),
    },
  };
});

const kindOf = (editor: RichEditor, { type }: RichBlock): string =>
  editor.schema.blockSchema[type].content;

function blockBefore(editor: RichEditor, block: RichBlock): RichBlock | undefined {
  let before = editor.getPrevBlock(block);
  while (before?.children.length) before = before.children.at(-1);
  return before;
}

/** Answers whether it was folded. */
function open({ prosemirrorView }: RichEditor, { id }: RichBlock): boolean {
  const found = getNodeById(id, prosemirrorView.state.doc);
  if (!found) return false;
  const place = found.posBeforeNode + 2;
  const range = pageRange(prosemirrorView, { from: place, to: place });
  const wasFolded = isFolded(range);
  unfold(range);
  return wasFolded;
}

/** The block with nothing around it. The framework makes a selection of all cells of a table. */
function select(editor: RichEditor, { id }: RichBlock): Selection {
  editor.transact((change) => {
    const found = getNodeById(id, change.doc);
    if (found) change.setSelection(NodeSelection.create(change.doc, found.posBeforeNode + 1));
  });
  return editor.prosemirrorState.selection;
}
