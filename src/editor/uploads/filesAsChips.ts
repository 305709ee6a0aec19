import { createExtension } from '@blocknote/core';
import type { Node, Schema } from 'prosemirror-model';
import { Plugin } from 'prosemirror-state';
import { ySyncPluginKey } from 'y-prosemirror';
import { changeBetween } from '../drawing/change';

/**
 * A file that has arrived becomes a chip in a line, in one step with its arrival. One that is still on its
 * way must keep its block. What others send is theirs to change: two who did it would double the chip.
 */
export const filesAsChips = createExtension({
  key: 'filesAsChips',
  prosemirrorPlugins: [
    new Plugin({
      appendTransaction(changes, before, { doc, schema, tr }) {
        const isOwn = changes.some(
          (change) => change.docChanged && !change.getMeta(ySyncPluginKey),
        );
        const change = isOwn ? changeBetween(before.doc, doc) : null;
        if (!change) return null;
        doc.nodesBetween(change.from, change.endAfter, (node, position) => {
          if (node.type.name !== 'file' || !node.attrs.url) return;
          const from = tr.mapping.map(position);
          tr.replaceWith(from, from + node.nodeSize, chipLine(node, schema));
        });
        return tr.docChanged ? tr : null;
      },
    }),
  ],
});

function chipLine({ attrs: { url, name, caption } }: Node, schema: Schema): Node {
  const chip = schema.node('fileref', { url, name: name || 'Archivo' });
  return schema.node('paragraph', null, caption ? [chip, schema.text(` ${caption}`)] : [chip]);
}
