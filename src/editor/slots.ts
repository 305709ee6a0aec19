import { variableCalculator } from './calculator/variableCalculator';
import { seenPart } from './drawing/seenPart';
import { emojiPicker } from './emoji/emojiPicker';
import { textShortcuts } from './emoji/textShortcuts';
import { kbAutocomplete } from './entities/kbAutocomplete';
import { kbEntityMark } from './entities/kbEntityMark';
import { intelMark } from './marks/intelMark';
import type { Slot } from './slot';
import { aiSel } from './toolbar/aiSel';
import { multiIndent } from './toolbar/multiIndent';

/** The tools of one editor, in their order. */
export function createTools() {
  return {
    seenPart: seenPart(),
    multiIndent: multiIndent(),
    kbAutocomplete: kbAutocomplete(),
    kbEntityMark: kbEntityMark(),
    aiSel: aiSel(),
    intelMark: intelMark({ interactiva: true }),
    variableCalculator: variableCalculator(),
    textShortcuts: textShortcuts(),
    emojiPicker: emojiPicker(),
  } satisfies Record<string, Slot>;
}

export type EditorTools = ReturnType<typeof createTools>;
