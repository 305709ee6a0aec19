import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';
import { yUndoPluginKey } from 'y-prosemirror';
import type { UndoManager } from 'yjs';

/**
 * Keeps the history of a shared text as long as its editor. The library ends it whenever the framework
 * arranges its plugins anew, as it does for a menu that opens: from then on nothing can be undone.
 */
export const keepUndo = createExtension(() => ({
  key: 'keepUndo',
  prosemirrorPlugins: [
    new Plugin({
      view({ state }) {
        const history: UndoManager | undefined = yUndoPluginKey.getState(state)?.undoManager;
        if (history && !history.trackedOrigins.has(history)) revive(history);
        return {};
      },
    }),
  ],
}));

function revive(history: UndoManager) {
  history.trackedOrigins.add(history);
  history.doc.on('afterTransaction', history.afterTransactionHandler);
  history.doc.on('destroy', history.destroy);
}
