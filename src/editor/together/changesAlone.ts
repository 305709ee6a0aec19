import { createExtension } from '@blocknote/core';
import type { Node, Slice } from 'prosemirror-model';
import { Plugin, PluginKey, type Transaction } from 'prosemirror-state';
import { ReplaceStep } from 'prosemirror-transform';
import { type ProsemirrorBinding, updateYFragment, ySyncPluginKey } from 'y-prosemirror';
import * as Y from 'yjs';
import { changeBetween } from '../drawing/change';
import { placeBlocks } from './placeBlocks';

/**
 * The text that was drawn last, as long as nothing was changed here. Where two have just reshaped one line it isn't quite
 * what is shared, and whoever moves the cursor then would write that there.
 */
const DRAWN = new PluginKey<Node | null>('drawn');

/**
 * Has only what changed pass between an editor and its shared text. By itself the library compares all words at each
 * letter that is typed here, and puts in the whole text anew at each one that comes from others, which then every tool
 * reads.
 */
export const changesAlone = createExtension(() => ({
  key: 'changesAlone',
  prosemirrorPlugins: [
    new Plugin({
      key: DRAWN,
      state: {
        init: () => null,
        apply(change, drawn: Node | null) {
          const first: Transaction = change.getMeta('appendedTransaction') ?? change;
          return first.getMeta(ySyncPluginKey)?.isChangeOrigin ? change.doc : drawn;
        },
      },
      view({ state }) {
        const binding: ProsemirrorBinding | undefined = ySyncPluginKey.getState(state)?.binding;
        if (binding && !Object.hasOwn(binding, '_tr')) {
          tellChanges(binding);
          takeChanges(binding);
        }
        return {};
      },
    }),
  ],
}));

/** All blocks stand in one group. Once the library is within it, it knows again those that are the same. */
function tellChanges(binding: ProsemirrorBinding): void {
  const tell = binding._prosemirrorChanged;
  binding._prosemirrorChanged = (text: Node) => {
    const { state } = binding.prosemirrorView;
    if (text === DRAWN.getState(state)) return;
    const changed = new Set<unknown>();
    const [shared, shown] = [binding.type.get(0), text.firstChild];
    binding.doc.transact(() => {
      placeBlocks(binding.type, text, {
        before: binding.mapping,
        changed,
        caret: state.selection.$head,
      });
      // The library knows them as what they were, and may find that elsewhere in the text.
      for (const piece of changed) binding.mapping.delete(piece as Y.XmlElement);
      if (shared instanceof Y.XmlElement && shared.nodeName === shown?.type.name) {
        updateYFragment(binding.doc, shared, shown, binding);
      }
      tellShown(binding, changed, text);
      tell.call(binding, text);
    }, ySyncPluginKey);
  };
}

/** Has the library know what the pieces that hold a change are now. */
function tellShown(
  { type, mapping }: ProsemirrorBinding,
  changed: ReadonlySet<unknown>,
  text: Node,
) {
  const tell = (piece: unknown, node: Node) => {
    if (!(piece instanceof Y.XmlFragment) || !changed.has(piece)) return;
    mapping.set(piece as Y.XmlElement, node);
    const pieces = piece.toArray();
    for (const [place, child] of node.children.entries()) tell(pieces[place], child);
  };
  tell(type, text);
}

function takeChanges(binding: ProsemirrorBinding): void {
  Object.defineProperty(binding, '_tr', {
    get(): Transaction {
      const change: Transaction = binding.prosemirrorView.state.tr;
      const { replace } = change;
      change.replace = (from, to, slice) => {
        const isWhole = from === 0 && to === change.doc.content.size;
        const isMade = isWhole && slice && changeTo(change, change.doc.copy(slice.content));
        return isMade ? change : replace.call(change, from, to, slice);
      };
      return change.setMeta('addToHistory', false);
    },
  });
}

/** Makes a text another one. Answers whether it did. */
function changeTo(change: Transaction, next: Node): boolean {
  const difference = changeBetween(change.doc, next);
  if (!difference) return true;
  const { from, endBefore, endAfter } = difference;
  const slice = next.slice(from, endAfter);
  // The framework gives a block another id where two have the same, but only if both of them are new.
  if (hasBlocks(slice) && hasTwins(next)) return false;
  change.step(new ReplaceStep(from, endBefore, slice));
  return true;
}

function hasBlocks({ content }: Slice): boolean {
  let found = false;
  content.descendants((node) => {
    found ||= Boolean(node.attrs.id);
    return !found;
  });
  return found;
}

function hasTwins(text: Node): boolean {
  const ids = new Set<unknown>();
  let found = false;
  text.descendants(({ attrs: { id }, isTextblock }) => {
    found ||= Boolean(id) && ids.has(id);
    ids.add(id);
    return !found && !isTextblock;
  });
  return found;
}
