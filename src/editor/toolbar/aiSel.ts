import { createExtension } from '@blocknote/core';
import type { Slot } from '../slots';

export interface AiSel extends Slot {
  /** Draws a range of the text as selected. The editor has its view drawn again after this. */
  set(from: number, to: number): void;
  clear(): void;
}

/** The selection that stays visible while the focus is elsewhere. */
export function aiSel(): AiSel {
  return { extension: createExtension({ key: 'aiSel' }), set() {}, clear() {} };
}
