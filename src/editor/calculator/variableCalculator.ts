import { createExtension } from '@blocknote/core';
import { Plugin, PluginKey, type Transaction } from 'prosemirror-state';
import { DecorationSet, type EditorView } from 'prosemirror-view';
import { drawAgain } from '../drawing/readScreen';
import { BEGINNING, type Part, partToDraw, seenPartIn } from '../drawing/seenPart';
import type { Slot } from '../slot';
import { drawFields } from './drawFields';
import type { Field } from './fields';
import { fieldsOfDocument } from './placedFields';
import { formatsField, typeIntoField } from './protectFields';
import { resultsOfFields } from './results';

export interface VariableCalculator extends Slot {
  setDark(isDark: boolean): void;
}

interface CalculatorState {
  fields: readonly Field[];
  /** Without the focus there is no caret that a field could be open for. */
  hasFocus: boolean;
  seen: Part;
  drawn: DecorationSet;
}

const REFRESH = 'variableCalculator';

/** What stands between double braces is computed and shown as its value. */
export function variableCalculator(): VariableCalculator {
  const key = new PluginKey<CalculatorState>('variableCalculator');
  const results = resultsOfFields();
  let isDark = false;
  let view: EditorView | null = null;

  function compute(
    { doc, selection }: Pick<Transaction, 'doc' | 'selection'>,
    { hasFocus, seen }: Pick<CalculatorState, 'hasFocus' | 'seen'>,
  ): CalculatorState {
    const fields = fieldsOfDocument(doc);
    const state = { fields, hasFocus, seen, drawn: DecorationSet.empty };
    if (fields.length === 0) return state;
    const part = partToDraw(doc, seen);
    const caret = hasFocus ? selection.from : null;
    const drawings = drawFields(fields, part, results(fields), caret, isDark);
    return { ...state, drawn: DecorationSet.create(doc, drawings) };
  }

  const plugin = new Plugin<CalculatorState>({
    key,
    state: {
      init: (_, state) => compute(state, { hasFocus: false, seen: BEGINNING }),
      apply(change, current) {
        const hasFocus = change.getMeta('focus')
          ? true
          : !change.getMeta('blur') && current.hasFocus;
        const seen = seenPartIn(change) ?? current.seen;
        const hasMoved = change.selectionSet || hasFocus !== current.hasFocus;
        const mustRedraw = hasMoved || seen !== current.seen || change.getMeta(REFRESH);
        return change.docChanged || (mustRedraw && current.fields.length > 0)
          ? compute(change, { hasFocus, seen })
          : { ...current, hasFocus, seen };
      },
    },
    filterTransaction: (change) => !formatsField(change),
    props: {
      decorations: (state) => key.getState(state)?.drawn,
      handleTextInput: typeIntoField,
    },
    view(created) {
      view = created;
      return {
        destroy() {
          if (view === created) view = null;
        },
      };
    },
  });

  return {
    extension: createExtension({
      key: 'variableCalculator',
      runsBefore: ['default'],
      prosemirrorPlugins: [plugin],
    }),
    setDark(dark) {
      if (dark === isDark) return;
      isDark = dark;
      drawAgain(view, REFRESH);
    },
  };
}
