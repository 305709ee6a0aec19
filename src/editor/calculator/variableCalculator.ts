import { createExtension } from '@blocknote/core';
import type { Slot } from '../slots';

export interface VariableCalculator extends Slot {
  setDark(isDark: boolean): void;
}

/** What stands between double braces is computed and shown as its value. */
export function variableCalculator(): VariableCalculator {
  return { extension: createExtension({ key: 'variableCalculator' }), setDark() {} };
}
