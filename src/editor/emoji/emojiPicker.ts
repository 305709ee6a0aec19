import { createExtension } from '@blocknote/core';
import { type EditorState, Plugin, PluginKey, type Transaction } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import type { Slot } from '../slot';
import { EmojiPopup } from './EmojiPopup';
import { searchEmojis } from './searchEmojis';
import { type EmojiPickerState, emojiQueryAt, insertEmoji, type OpenEmojiQuery } from './trigger';

export const emojiPickerKey = new PluginKey<EmojiPickerState>('qvEmojiPicker');

/** What a transaction may ask of the picker: to close, or to highlight another emoji. */
type Request = 'cerrar' | { index: number };

const STEPS = new Map([
  ['ArrowRight', 1],
  ['ArrowDown', 1],
  ['ArrowLeft', -1],
  ['ArrowUp', -1],
]);

/** A colon and a word offer emojis. */
export function emojiPicker(): Slot {
  const plugin = new Plugin<EmojiPickerState>({
    key: emojiPickerKey,
    state: { init: () => null, apply: nextState },
    props: {
      handleKeyDown(view, event) {
        const open = openQuery(view.state);
        if (!open || event.shiftKey || event.ctrlKey || event.metaKey || event.altKey) return false;
        const step = STEPS.get(event.key);
        if (step) {
          const index = (open.index + step + open.items.length) % open.items.length;
          ask(view, { index });
        } else if (event.key === 'Enter' || event.key === 'Tab') {
          insertEmoji(view, open, open.items[open.index]);
        } else return false;
        event.preventDefault();
        return true;
      },
    },
    view(view) {
      const popup = new EmojiPopup(view, () => ask(view, 'cerrar'));
      return {
        update: ({ state }) => popup.show(view.hasFocus() ? openQuery(state) : null),
        destroy: () => popup.show(null),
      };
    },
  });
  return {
    extension: createExtension({
      key: 'emojiPicker',
      runsBefore: ['default'],
      prosemirrorPlugins: [plugin],
    }),
  };
}

function nextState(change: Transaction, before: EmojiPickerState): EmojiPickerState {
  const request: Request | undefined = change.getMeta(emojiPickerKey);
  if (request === 'cerrar') return { cerrado: true };
  const open = before && 'items' in before ? before : null;
  if (request && open) return { ...open, ...request };
  if (before && !open && !change.docChanged) return before;
  if (!change.docChanged && !change.selectionSet) return before;

  const found = emojiQueryAt(change.selection, searchEmojis);
  const isSame = found && open && found.query === open.query && found.from === open.from;
  return isSame ? { ...found, index: Math.min(open.index, found.items.length - 1) } : found;
}

function openQuery(state: EditorState): OpenEmojiQuery | null {
  const current = emojiPickerKey.getState(state);
  return current && 'items' in current ? current : null;
}

const ask = (view: EditorView, request: Request) =>
  view.dispatch(view.state.tr.setMeta(emojiPickerKey, request));
