import { createExtension } from '@blocknote/core';
import { InputRule, inputRules } from '@handlewithcare/prosemirror-inputrules';
import type { Slot } from '../slot';

const SIGNS: [typed: RegExp, sign: string][] = [
  [/->$/, '→'],
  [/<-$/, '←'],
  [/=>$/, '⇒'],
  [/--$/, '—'],
  [/\.\.\.$/, '…'],
];

/** Arrows, dashes and dots become their signs while they are typed; never in code. */
export function textShortcuts(): Slot {
  const rules = SIGNS.map(([typed, sign]) => new InputRule(typed, sign, { inCodeMark: false }));
  return {
    extension: createExtension({
      key: 'textShortcuts',
      prosemirrorPlugins: [inputRules({ rules })],
    }),
  };
}
