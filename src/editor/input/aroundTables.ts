import { createExtension } from '@blocknote/core';
import {
  AllSelection,
  type EditorState,
  Plugin,
  Selection,
  TextSelection,
} from 'prosemirror-state';
import { ySyncPluginKey } from 'y-prosemirror';
import type { RichEditor } from '../schema';
import { blockAfter, writeAtEnd, writeOnBelow } from './insertBlocks';

/**
 * A table or code at the end of a text is no end for the keyboard: one writes on below it. A table at its beginning is
 * selected with all that follows.
 */
export const aroundTables = createExtension(({ editor: framework }) => {
  const editor = framework as unknown as RichEditor;
  const state = () => editor.prosemirrorState;
  const goToEnd = () => {
    const isClosed = endsClosed(state().doc);
    if (isClosed) {
      editor.transact((change) => {
        writeAtEnd(editor);
        change.scrollIntoView();
      });
    }
    return isClosed;
  };
  return {
    key: 'aroundTables',
    runsBefore: ['default'],
    keyboardShortcuts: {
      // The cell first, as elsewhere the line. The table library would select its first cell to its last, and cut a
      // selection from there to an empty last line down to that cell.
      'Mod-a'() {
        const { doc, selection } = state();
        const { $from, $to } = selection;
        const isInCell = cellOf(selection) !== null;
        const isLineFirst = selection.empty && $from.parent.content.size > 0;
        if (!isInCell && (isLineFirst || !cellOf(Selection.atStart(doc)))) return false;
        const isCellFirst =
          isInCell && $from.sameParent($to) && $to.pos - $from.pos < $from.parent.content.size;
        editor.transact((change) =>
          change.setSelection(
            isCellFirst
              ? TextSelection.create(change.doc, $from.start(), $from.end())
              : new AllSelection(change.doc),
          ),
        );
        return true;
      },
      Tab: () => cellOf(state().selection)?.isLast === true && goBelow(editor),
      Enter: () => cellOf(state().selection)?.isInLastRow === true && goBelow(editor),
      ArrowDown() {
        const { selection } = state();
        const isAtEdge = cellOf(selection)?.isInLastRow || isInCode(selection);
        if (!isAtEdge || !editor.prosemirrorView.endOfTextblock('down')) return false;
        return !blockAfter(editor, editor.getTextCursorPosition().block) && goBelow(editor);
      },
      'Mod-End': goToEnd,
      // On a Mac.
      'Meta-ArrowDown': goToEnd,
    },
    prosemirrorPlugins: [
      new Plugin({
        appendTransaction(changes, before, { doc, schema, selection, tr }) {
          const isOwn = changes.some(
            (change) => change.docChanged && !change.getMeta(ySyncPluginKey),
          );
          if (!isOwn) return null;
          // Whatever adds a row or column selects a cell for that, whose words the next letter would replace.
          if (isOfCells(selection) && !isOfCells(before.selection)) {
            const line = before.selection.$head.start() - 1;
            const isReplaced = changes[0]?.mapping.mapResult(line).deleted;
            tr.setSelection(
              isReplaced
                ? endOfLast(doc, selection)
                : changes.reduce<Selection>(
                    (kept, change) => kept.map(change.doc, change.mapping),
                    before.selection,
                  ),
            );
          }
          if (endsClosed(doc) && !endsClosed(before.doc)) {
            const line = schema.nodes.blockContainer?.createAndFill();
            if (line) tr.insert(doc.content.size - 1, line);
          }
          return tr.docChanged || tr.selectionSet ? tr : null;
        },
        props: {
          handleDOMEvents: {
            // Between the last line and the edge of the text.
            mousedown({ dom, editable }, event) {
              const end = dom.lastElementChild?.getBoundingClientRect().bottom ?? Infinity;
              const isBelow = event.target === dom && event.clientY > end;
              if (!isBelow || event.button !== 0 || !editable || !goToEnd()) return false;
              event.preventDefault();
              editor.focus();
              return true;
            },
          },
        },
      }),
    ],
  };
});

/** To what is written below, or to a new line. */
function goBelow(editor: RichEditor): true {
  const { block } = editor.getTextCursorPosition();
  const next = blockAfter(editor, block);
  editor.transact((change) => {
    if (!next) writeAtEnd(editor);
    else if (Array.isArray(next.content)) editor.setTextCursorPosition(next);
    else writeOnBelow(editor, block.id);
    change.scrollIntoView();
  });
  return true;
}

function endsClosed(doc: EditorState['doc']): boolean {
  const end = Selection.atEnd(doc);
  return cellOf(end) !== null || isInCode(end);
}

const isOfCells = (selection: Selection): boolean => '$anchorCell' in selection;

/** Behind the words of the last selected cell. */
const endOfLast = (doc: EditorState['doc'], { ranges }: Selection) =>
  Selection.near(doc.resolve(Math.max(...ranges.map(({ $to }) => $to.pos))), -1);

const isInCode = ({ $head }: Selection): boolean => $head.parent.type.spec.code === true;

/** Where the cell lies that is written in, if any. */
function cellOf({ $head }: Selection) {
  let depth = $head.depth;
  while (depth > 0 && !/cell$/.test($head.node(depth).type.spec.tableRole ?? '')) depth -= 1;
  if (depth === 0) return null;
  const [row, rows] = [$head.index(depth - 2), $head.node(depth - 2).childCount];
  const isLastOfRow = $head.indexAfter(depth - 1) === $head.node(depth - 1).childCount;
  return {
    isInLastRow: row + ($head.node(depth).attrs.rowspan ?? 1) >= rows,
    isLast: row === rows - 1 && isLastOfRow,
  };
}
