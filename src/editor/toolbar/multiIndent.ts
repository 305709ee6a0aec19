import { createExtension } from '@blocknote/core';
import type { Slot } from '../slots';

/** Tab and Shift+Tab over several selected blocks. */
export function multiIndent(): Slot {
  return { extension: createExtension({ key: 'multiIndent' }) };
}
