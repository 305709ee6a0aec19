import { createExtension } from '@blocknote/core';
import { AllSelection, type EditorState, Plugin, Selection } from 'prosemirror-state';
import { ySyncPluginKey } from 'y-prosemirror';

/** A table at either end of a text is no end for the keyboard: one writes on below it, and selects all with it. */
export const aroundTables = createExtension({
  key: 'aroundTables',
  runsBefore: ['default'],
  keyboardShortcuts: {
    // The table library cuts a selection from its first cell to an empty last line down to that cell.
    'Mod-a': ({ editor }) => {
      const { doc, selection } = editor.prosemirrorState;
      const isLineFirst = selection.empty && selection.$from.parent.content.size > 0;
      if (isLineFirst || !isInTable(Selection.atStart(doc))) return false;
      editor.transact((change) => change.setSelection(new AllSelection(change.doc)));
      return true;
    },
  },
  prosemirrorPlugins: [
    new Plugin({
      appendTransaction(changes, before, { doc, schema, tr }) {
        const isOwn = changes.some(
          (change) => change.docChanged && !change.getMeta(ySyncPluginKey),
        );
        if (!isOwn || !endsInTable(doc) || endsInTable(before.doc)) return null;
        const line = schema.nodes.blockContainer?.createAndFill();
        return line && tr.insert(doc.content.size - 1, line);
      },
    }),
  ],
});

const endsInTable = (doc: EditorState['doc']) =>
  doc.firstChild?.lastChild?.firstChild?.type.name === 'table';

function isInTable({ $from }: Selection): boolean {
  for (let depth = $from.depth; depth > 0; depth -= 1) {
    if ($from.node(depth).type.name === 'table') return true;
  }
  return false;
}
