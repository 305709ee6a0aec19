import type { EditorState } from 'prosemirror-state';
import { getRelativeSelection, type ProsemirrorBinding, ySyncPluginKey } from 'y-prosemirror';
import * as Y from 'yjs';
import { lettersOf } from '../../records/letters/Letters';
import type { RichEditor } from '../schema';

/**
 * Keeps the cursor behind the letter that was typed last. The library has it stand before the letter that
 * follows: two people who write at the end of one line would then write into each other's words. Returns
 * what ends it.
 */
export function holdCursor(doc: Y.Doc, editor: RichEditor): () => void {
  const hold = () => {
    const state = editor.prosemirrorState;
    const binding: ProsemirrorBinding | undefined = ySyncPluginKey.getState(state)?.binding;
    if (!binding || binding.doc !== doc || !binding.prosemirrorView) return;
    const kept = binding.beforeTransactionSelection ?? getRelativeSelection(binding, state);
    binding.beforeTransactionSelection = heldSelection(kept, state.selection, doc);
  };
  doc.on('beforeAllTransactions', hold);
  return () => doc.off('beforeAllTransactions', hold);
}

type Selection = ReturnType<typeof getRelativeSelection>;

export const heldSelection = (
  kept: Selection,
  { empty, anchor, head }: Pick<EditorState['selection'], 'empty' | 'anchor' | 'head'>,
  doc: Y.Doc,
): Selection => ({
  ...kept,
  anchor: empty || anchor > head ? behind(kept.anchor, doc) : kept.anchor,
  head: empty || head > anchor ? behind(kept.head, doc) : kept.head,
});

function behind(position: Y.RelativePosition, doc: Y.Doc): Y.RelativePosition {
  const place = Y.createAbsolutePositionFromRelativePosition(position, doc);
  if (!(place?.type instanceof Y.XmlText)) return position;
  const held = Y.createRelativePositionFromTypeIndex(place.type, place.index, -1);
  // Behind somebody else's word one waits for its end.
  return held.item && lettersOf(doc).isOwn(held.item) ? held : position;
}
