import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';
import {
  getRelativeSelection,
  type ProsemirrorBinding,
  ySyncPluginKey,
  yUndoPluginKey,
} from 'y-prosemirror';
import type { Transaction, UndoManager } from 'yjs';
import { isOwn } from '../input/undoSteps';
import { heldSelection } from './holdCursor';
import { showChange } from './keepLine';
import { type Step, UndoneStep } from './UndoneStep';

type Selection = ReturnType<typeof getRelativeSelection>;

/** The history of a shared text, where the library's own falls short of that of any other text. */
export const keepUndo = createExtension(({ editor }) => {
  /** Before the change that comes next. */
  let selection: Selection | null = null;
  const selections = new WeakMap<Step, Selection | null>();
  const mended = new WeakSet<UndoManager>();

  /**
   * Undoing or redoing a step takes out what it had put in, and nothing that stands in there since, such as the words of
   * a colleague in a line that one has made a heading. The cursor goes back to where it was before the step.
   */
  function mend(history: UndoManager, way: 'undo' | 'redo') {
    const go = history[way].bind(history);
    const binding = (): ProsemirrorBinding =>
      ySyncPluginKey.getState(editor.prosemirrorState).binding;

    const undo = (transaction: Transaction): Step | null => {
      const steps = [...history[`${way}Stack`]];
      let undone: UndoneStep | undefined;
      const undoneStep = (step: Step) => {
        if (undone?.step !== step) undone = new UndoneStep(step, transaction, editor.pmSchema);
        return undone;
      };
      history.deleteFilter = (item) => {
        const step = steps[history[`${way}Stack`].length];
        return !step || !undoneStep(step).isStillUsed(item);
      };
      const step = go();
      // What follows belongs to the same step.
      history[`${way}ing`] = true;
      if (step) undoneStep(step).giveBack();
      const before = step && selections.get(step);
      if (before) binding().beforeTransactionSelection = before;
      return step;
    };

    history[way] = () => {
      const { selection: shown } = editor.prosemirrorState;
      const kept = getRelativeSelection(binding(), editor.prosemirrorState);
      selection = heldSelection(kept, shown, history.doc);
      let step: Step | null = null;
      try {
        showChange(editor, () =>
          history.doc.transact((transaction) => {
            step = undo(transaction);
          }, history),
        );
      } finally {
        history[`${way}ing`] = false;
      }
      return step;
    };
  }

  return {
    key: 'keepUndo',
    prosemirrorPlugins: [
      new Plugin({
        state: {
          init() {},
          apply(change, _, before, next) {
            if (!change.docChanged || !isOwn(change)) return;
            const kept = yUndoPluginKey.getState(next);
            selection = kept?.prevSel
              ? heldSelection(kept.prevSel, before.selection, kept.undoManager.doc)
              : null;
          },
        },
        view({ state }) {
          const history: UndoManager | undefined = yUndoPluginKey.getState(state)?.undoManager;
          if (!history) return {};
          if (!history.trackedOrigins.has(history)) revive(history);
          history.on('stack-item-added', ({ stackItem }) => selections.set(stackItem, selection));
          if (!mended.has(history)) for (const way of ['undo', 'redo'] as const) mend(history, way);
          mended.add(history);
          return {};
        },
      }),
    ],
  };
});

/** The library ends it whenever the framework arranges its plugins anew, as it does for a menu that opens. */
function revive(history: UndoManager) {
  history.trackedOrigins.add(history);
  history.doc.on('afterTransaction', history.afterTransactionHandler);
  history.doc.on('destroy', history.destroy);
}
