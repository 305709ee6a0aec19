import { createExtension } from '@blocknote/core';
import { Plugin, PluginKey, type Transaction } from 'prosemirror-state';
import { DecorationSet, type EditorView } from 'prosemirror-view';
import type { Slot } from '../slots';
import { drawFields } from './drawFields';
import { collectVariables } from './evaluate';
import type { Field } from './fields';
import { fieldsOfDocument } from './placedFields';
import { formatsField, typeIntoField } from './protectFields';

export interface VariableCalculator extends Slot {
  setDark(isDark: boolean): void;
}

interface CalculatorState {
  fields: readonly Field[];
  /** Without the focus there is no caret that a field could be open for. */
  hasFocus: boolean;
  drawn: DecorationSet;
}

const REFRESH = 'variableCalculator';

/** What stands between double braces is computed and shown as its value. */
export function variableCalculator(): VariableCalculator {
  const key = new PluginKey<CalculatorState>('variableCalculator');
  let isDark = false;
  let view: EditorView | null = null;

  function compute({ doc, selection }: Pick<Transaction, 'doc' | 'selection'>, hasFocus: boolean) {
    const fields = fieldsOfDocument(doc);
    if (fields.length === 0) return { fields, hasFocus, drawn: DecorationSet.empty };
    const caret = hasFocus ? selection.from : null;
    const drawings = drawFields(fields, collectVariables(fields), caret, isDark);
    return { fields, hasFocus, drawn: DecorationSet.create(doc, drawings) };
  }

  const plugin = new Plugin<CalculatorState>({
    key,
    state: {
      init: (_, state) => compute(state, false),
      apply(change, current) {
        const hasFocus = change.getMeta('focus')
          ? true
          : !change.getMeta('blur') && current.hasFocus;
        const isSame =
          !change.docChanged &&
          !change.getMeta(REFRESH) &&
          (current.fields.length === 0 || (!change.selectionSet && hasFocus === current.hasFocus));
        return isSame ? { ...current, hasFocus } : compute(change, hasFocus);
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
      view?.dispatch(view.state.tr.setMeta(REFRESH, true));
    },
  };
}
