import { createExtension } from '@blocknote/core';
import { Plugin, PluginKey } from 'prosemirror-state';
import { Decoration, DecorationSet } from 'prosemirror-view';
import type { Slot } from '../slots';

export interface AiSel extends Slot {
  /** Draws a range of the text as selected. The editor has its view drawn again after this. */
  set(from: number, to: number): void;
  clear(): void;
}

/** The selection that stays visible while the focus is elsewhere. Who sets it also clears it. */
export function aiSel(): AiSel {
  let range: { from: number; to: number } | null = null;
  const plugin = new Plugin({
    key: new PluginKey('aiSel'),
    props: {
      decorations({ doc }) {
        if (!range || range.from >= range.to || range.to > doc.content.size) return null;
        return DecorationSet.create(doc, [
          Decoration.inline(range.from, range.to, { class: 'ai-sel' }),
        ]);
      },
    },
  });
  return {
    extension: createExtension({ key: 'aiSel', prosemirrorPlugins: [plugin] }),
    set(from, to) {
      range = { from, to };
    },
    clear() {
      range = null;
    },
  };
}
