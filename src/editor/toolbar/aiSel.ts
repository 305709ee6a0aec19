import { createExtension } from '@blocknote/core';
import { Plugin, PluginKey } from 'prosemirror-state';
import { Decoration, DecorationSet } from 'prosemirror-view';
import { mappingBetween } from '../drawing/redraw';
import type { Slot } from '../slot';

export interface AiSel extends Slot {
  /** Draws a range of the text as selected. The editor has its view drawn again after this. */
  set(from: number, to: number): void;
  clear(): void;
}

/** The selection that stays visible while the focus is elsewhere, on the same words whatever others write. */
export function aiSel(): AiSel {
  /** What was asked for since the text was last drawn. */
  let wanted: { from: number; to: number } | null | undefined;
  const key = new PluginKey<DecorationSet>('aiSel');
  const plugin = new Plugin<DecorationSet>({
    key,
    state: {
      init: () => DecorationSet.empty,
      apply({ doc, docChanged }, drawn, { doc: before }) {
        const asked = wanted;
        wanted = undefined;
        if (asked === undefined) {
          const mapping = docChanged && mappingBetween(before, doc);
          return mapping ? drawn.map(mapping, doc) : drawn;
        }
        if (!asked || asked.from >= asked.to || asked.to > doc.content.size) {
          return DecorationSet.empty;
        }
        return DecorationSet.create(doc, [
          Decoration.inline(asked.from, asked.to, { class: 'ai-sel' }),
        ]);
      },
    },
    props: { decorations: (state) => key.getState(state) },
  });
  return {
    extension: createExtension({ key: 'aiSel', prosemirrorPlugins: [plugin] }),
    set(from, to) {
      wanted = { from, to };
    },
    clear() {
      wanted = null;
    },
  };
}
