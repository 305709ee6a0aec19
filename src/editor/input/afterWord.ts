import type { EditorView } from 'prosemirror-view';
import type { RichEditor } from '../schema';

/** What waits for the end of a word, by the text that it is composed in. */
const waiting = new WeakMap<EditorView, (() => void)[]>();

export const isComposing = ({ prosemirrorView: view }: RichEditor): boolean =>
  Boolean(view?.composing || (view && waiting.has(view)));

/**
 * Changes a text from outside at once, or as soon as no word is being composed in it: phones compose every word, and
 * one whose line is drawn anew would be written twice.
 */
export function afterWord(editor: RichEditor, change: () => void): void {
  const view = editor.prosemirrorView;
  if (!view || !isComposing(editor)) {
    change();
    return;
  }
  const changes = waiting.get(view);
  if (changes) {
    changes.push(change);
    return;
  }
  waiting.set(view, [change]);
  const goOn = () =>
    setTimeout(() => {
      if (view.composing) return;
      view.dom.removeEventListener('compositionend', goOn);
      const all = waiting.get(view) ?? [];
      waiting.delete(view);
      for (const each of all) each();
    });
  view.dom.addEventListener('compositionend', goOn);
}
