import type { Transaction } from 'prosemirror-state';
import { AddMarkStep, RemoveMarkStep } from 'prosemirror-transform';
import type { EditorView } from 'prosemirror-view';
import { endsInField } from './fields';
import type { PlacedField } from './placedFields';

const FORMATS = new Set(['bold', 'italic', 'strike']);

/** What others write, and what is undone or redone, must happen here too, or the copies of a text differ. */
const FROM_ELSEWHERE = ['y-sync$', 'history$', 'paste', 'uiEvent'];

/** Whether somebody makes a part of a field bold, italic or struck through, where signs count as arithmetic. */
export function formatsField(change: Transaction, fields: readonly PlacedField[]): boolean {
  if (fields.length === 0 || FROM_ELSEWHERE.some((origin) => change.getMeta(origin))) return false;
  return change.steps.some(
    (step) =>
      (step instanceof AddMarkStep || step instanceof RemoveMarkStep) &&
      FORMATS.has(step.mark.type.name) &&
      fields.some(({ from, to }) => step.from < to && step.to > from),
  );
}

/**
 * Text that is typed between braces stays as it is: no "*" begins italics there, no "<-" becomes an arrow, and
 * no format of the text around it comes in.
 */
export function typeIntoField(view: EditorView, from: number, to: number, text: string): boolean {
  const { state } = view;
  const $from = state.doc.resolve(from);
  const before = $from.parent.textBetween(0, $from.parentOffset, null, '\0');
  if (!endsInField(before)) return false;
  const marks = ($from.marks() ?? []).filter(({ type }) => !FORMATS.has(type.name));
  const typed = state.schema.text(text, marks);
  view.dispatch(state.tr.replaceWith(from, to, typed).scrollIntoView());
  return true;
}
