import { createExtension } from '@blocknote/core';
import { type EditorState, Plugin } from 'prosemirror-state';
import { Decoration, DecorationSet } from 'prosemirror-view';

/** In blocks. A shorter text is laid out whole at once. */
const LONG = 60;

/**
 * Has the block with the cursor laid out at once. Otherwise the browser does so with its next frame, and a
 * letter that is typed before then has no line to go into: it is lost.
 */
export const cursorBlock = createExtension({
  key: 'cursorBlock',
  prosemirrorPlugins: [
    new Plugin({ props: { decorations: drawCursorBlock, attributes: sayLength } }),
  ],
});

function sayLength({ doc }: EditorState): Record<string, string> {
  return (doc.firstChild?.childCount ?? 0) > LONG ? { class: 'qv-long' } : {};
}

/** Below the document and its group of blocks. */
const DEPTH = 2;

function drawCursorBlock({ doc, selection: { $head } }: EditorState) {
  if ($head.depth < DEPTH) return null;
  const block = Decoration.node($head.before(DEPTH), $head.after(DEPTH), { class: 'qv-cursor' });
  return DecorationSet.create(doc, [block]);
}
