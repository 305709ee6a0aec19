import { createExtension } from '@blocknote/core';
import type { Slot } from '../slots';

/** Arrows, dashes and dots become their signs while they are typed. */
export function textShortcuts(): Slot {
  return { extension: createExtension({ key: 'textShortcuts' }) };
}
