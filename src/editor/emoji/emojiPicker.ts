import { createExtension } from '@blocknote/core';
import type { Slot } from '../slots';

/** A colon and a word offer emojis. */
export function emojiPicker(): Slot {
  return { extension: createExtension({ key: 'qvEmojiPicker' }) };
}
