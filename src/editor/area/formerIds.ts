import { createExtension } from '@blocknote/core';
import { Plugin, type Transaction } from 'prosemirror-state';
import { AttrStep } from 'prosemirror-transform';

/**
 * A line gets another id where its text comes in anew. What was drawn before, or a file that is still on its way, knows
 * it by the former one, and finds it all the same.
 */
export const formerIds = createExtension(({ editor }) => {
  const next = new Map<string, string>();
  const getBlock = editor.getBlock.bind(editor);
  const updateBlock = editor.updateBlock.bind(editor);

  const idNow = (block: string | { id: string }): string => {
    let id = typeof block === 'string' ? block : block.id;
    if (next.size === 0 || getBlock(id)) return id;
    for (let later = next.get(id); later; later = next.get(id)) id = later;
    return id;
  };
  const note = ({ steps, docs }: Transaction): null => {
    for (const [at, step] of steps.entries()) {
      if (!(step instanceof AttrStep) || step.attr !== 'id') continue;
      const id = docs[at]?.nodeAt(step.pos)?.attrs.id;
      next.delete(step.value);
      if (id && step.value) next.set(id, step.value);
    }
    return null;
  };

  editor.getBlock = (block) => getBlock(idNow(block));
  editor.updateBlock = (block, update) => updateBlock(idNow(block), update);
  return {
    key: 'formerIds',
    prosemirrorPlugins: [new Plugin({ state: { init: () => null, apply: note } })],
  };
});
