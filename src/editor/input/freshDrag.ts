import { createExtension } from '@blocknote/core';
import type { Node } from 'prosemirror-model';
import { Plugin, Selection } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';

/**
 * Blocks that are dragged elsewhere arrive as they are by then: a colleague may have written in them since they were
 * taken hold of, and their words would be left behind or go.
 */
export const freshDrag = createExtension({
  key: 'freshDrag',
  prosemirrorPlugins: [new Plugin({ props: { handleDOMEvents: { drop: takeAnew } } })],
});

function takeAnew(view: EditorView): false {
  const { dragging, state } = view;
  const ids = new Set(dragging?.slice.content.content.map(({ attrs }) => attrs.id).filter(Boolean));
  if (!dragging || ids.size === 0) return false;
  const found: { node: Node; at: number }[] = [];
  state.doc.descendants((node, at) => {
    const isDragged = ids.has(node.attrs.id);
    if (isDragged) found.push({ node, at });
    return !isDragged && !node.isTextblock;
  });
  const [first, last] = [found[0], found.at(-1)];
  if (!first || !last || found.length < ids.size) return false;
  // The blocks that go from where they were are those that are selected, which a colleague's letter may have ended.
  const range = { type: 'multiple-node', anchor: first.at, head: last.at + last.node.nodeSize };
  const selection = Selection.fromJSON(state.doc, range);
  view.dispatch(state.tr.setSelection(selection));
  view.dragging = { ...dragging, slice: selection.content() };
  return false;
}
