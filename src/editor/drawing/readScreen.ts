import type { PluginKey } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import type { RichEditor } from '../schema';

/**
 * Has the editor read what was typed, and where the cursor went, an instant ago. It would notice a little
 * later by itself, but whatever is drawn until then puts the cursor back.
 */
export function readScreen(editor: RichEditor): void {
  // One that has left the screen can't be asked any more.
  if (!editor._tiptapEditor.isDestroyed) readView(editor.prosemirrorView);
}

function readView(view: EditorView | undefined): void {
  (view as unknown as { domObserver: { flush(): void } } | undefined)?.domObserver.flush();
}

/** Has a tool draw again what it draws over the text. */
export function drawAgain(
  view: EditorView | null | undefined,
  tool: PluginKey | string,
  news: unknown = true,
): void {
  if (!view) return;
  readView(view);
  view.dispatch(view.state.tr.setMeta(tool, news));
}
