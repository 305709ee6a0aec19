import type { ExtensionFactoryInstance } from '@blocknote/core';

/**
 * One tool of the editor. A slot is a function that is called once for each editor and gives this, with
 * whatever the editor tells the tool later (`setEntities`, `setDark`…). The extension itself gets the
 * framework's editor: `createExtension(({ editor }) => ({ key, prosemirrorPlugins, keyboardShortcuts… }))()`.
 *
 * - All extensions are there from the start: one that is registered later ends the undo history.
 * - Whoever comes first is asked first for a key. `runsBefore: ['default']` goes before the framework's own.
 * - What is drawn over the text follows the blocks that changed, not the whole document: a keystroke among
 *   2,000 blocks must cost hardly more than in the bare editor.
 */
export interface Slot {
  extension: ExtensionFactoryInstance;
}
