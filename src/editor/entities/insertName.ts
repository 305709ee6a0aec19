import type { RichEditor } from '../schema';

/** Writes a chosen name in the place of what stands around the cursor, and a blank after it. */
export function insertName(editor: RichEditor, before: number, after: number, name: string) {
  const view = editor.prosemirrorView;
  if (!view) return;
  const { doc, selection, tr } = view.state;
  const end = selection.from + after;
  const isFollowed = doc.textBetween(end, Math.min(end + 1, selection.$from.end())) === ' ';
  tr.insertText(isFollowed ? name : `${name} `, selection.from - before, end);
  view.dispatch(tr.scrollIntoView());
  view.focus();
}
