import { createExtension } from '@blocknote/core';
import { closeHistory } from 'prosemirror-history';
import { type EditorState, Plugin, type Transaction } from 'prosemirror-state';
import { ReplaceStep, type Step } from 'prosemirror-transform';
import { ySyncPluginKey, yUndoPluginKey } from 'y-prosemirror';

/** What is typed without a pause is undone in pieces of so many words. */
const WORDS = 8;
/** In milliseconds. The histories themselves begin another step then. */
const PAUSE = 500;

/**
 * One undoing takes back a few words, or one change. The histories by themselves make one step of all that happens
 * without half a second's pause: what was written would go together with what was deleted right after it.
 */
export const undoSteps = createExtension(({ editor }) => {
  let step: UndoStep | null = null;
  /** What the framework adds to a change belongs to it, but doesn't say so yet. */
  const isAdded = (change: Transaction) => change.before !== editor.prosemirrorState.doc;
  return {
    key: 'undoSteps',
    runsBefore: ['default'],
    keyboardShortcuts: {
      // With nothing to redo, the framework would take it for the same keys without Shift, and undo.
      'Mod-Shift-z'() {
        editor.redo();
        return true;
      },
    },
    prosemirrorPlugins: [
      new Plugin({
        // Asked before the histories hear of a change.
        filterTransaction(change, state) {
          if (!change.docChanged) return true;
          if (isOwn(change) && !isAdded(change)) {
            const next = goOn(step, change, state);
            if (!next) endStep(change, state);
            step = next ?? newStep(change, state);
          } else if (step) {
            step.end = change.mapping.map(step.end);
          }
          return true;
        },
      }),
    ],
  };
});

interface UndoStep {
  /** Where its next letter stands. */
  end: number;
  words: number;
  isDeleting: boolean;
  /** A change of another kind is undone by itself, such as what makes a list of a line. */
  isTyping: boolean;
  /** When it was last gone on with. */
  time: number;
  composition?: unknown;
}

export const isOwn = (change: Transaction) =>
  change.getMeta('addToHistory') !== false &&
  !change.getMeta('appendedTransaction') &&
  !change.getMeta(ySyncPluginKey);

function endStep(change: Transaction, state: EditorState) {
  closeHistory(change);
  yUndoPluginKey.getState(state)?.undoManager.stopCapturing();
}

function newStep(change: Transaction, { selection }: EditorState): UndoStep {
  const composition = change.getMeta('composition');
  // The first letter takes the place of what is selected.
  const isWriting = change.steps.every(selection.empty ? writes : puts);
  const isDeleting = change.steps.every(deletes);
  return {
    end: change.selection.from,
    words: isWriting ? 1 : 0,
    isDeleting,
    isTyping: isWriting || isDeleting || composition !== undefined,
    time: change.time,
    composition,
  };
}

/** The step with one more change, or null where that begins another one. */
function goOn(step: UndoStep | null, change: Transaction, state: EditorState): UndoStep | null {
  const [first] = change.steps;
  if (!step || !(first instanceof ReplaceStep)) return null;
  const composition = change.getMeta('composition');
  const next = { ...step, end: change.selection.from, time: change.time, composition };
  // A word that is being composed changes as a whole, again and again.
  if (composition !== undefined && composition === step.composition) return next;
  if (!step.isTyping || change.time - step.time > PAUSE) return null;
  if (first.from !== step.end && first.to !== step.end) return null;
  if (change.steps.every(deletes)) return step.isDeleting ? next : null;
  if (!change.steps.every(writes)) return null;
  const { parent, parentOffset } = state.doc.resolve(first.from);
  const before = parent.textBetween(Math.max(0, parentOffset - 1), parentOffset, null, '\0');
  const isNewWord =
    !before.trim() && Boolean(first.slice.content.textBetween(0, first.slice.content.size).trim());
  if (isNewWord && step.words >= WORDS) return null;
  return { ...next, isDeleting: false, words: step.words + Number(isNewWord) };
}

const deletes = (step: Step) => step instanceof ReplaceStep && step.slice.size === 0;

export const writes = (step: Step) =>
  step instanceof ReplaceStep && step.from === step.to && puts(step);

/** Letters, the beginning of another line, or all that a cell holds. */
const puts = (step: Step) => {
  if (!(step instanceof ReplaceStep)) return false;
  const { openStart, content } = step.slice;
  const first = content.firstChild;
  return openStart > 0 || first?.isText === true || first?.type.name === 'tableParagraph';
};
