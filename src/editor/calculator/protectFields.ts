import { TextSelection, type Transaction } from 'prosemirror-state';
import { AddMarkStep, RemoveMarkStep } from 'prosemirror-transform';
import type { EditorView } from 'prosemirror-view';
import { endsInField } from './fields';
import { fieldsOfDocument } from './placedFields';

const FORMATS = new Set(['bold', 'italic', 'strike']);

/** What others write, and what is undone or redone, must happen here too, or the copies of a text differ. */
const FROM_ELSEWHERE = ['y-sync$', 'history$', 'paste', 'uiEvent'];

/** Whether somebody makes a part of a field bold, italic or struck through, where signs count as arithmetic. */
export function formatsField(change: Transaction): boolean {
  if (FROM_ELSEWHERE.some((origin) => change.getMeta(origin))) return false;
  const formatted = change.steps.filter(
    (step) =>
      (step instanceof AddMarkStep || step instanceof RemoveMarkStep) &&
      FORMATS.has(step.mark.type.name),
  ) as (AddMarkStep | RemoveMarkStep)[];
  if (formatted.length === 0) return false;
  const fields = fieldsOfDocument(change.before);
  return formatted.some((step) => fields.some(({ from, to }) => step.from < to && step.to > from));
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
  const change = state.tr.replaceWith(from, to, typed);
  // Where text was replaced, the new one would be selected, and the next letter would take its place.
  change.setSelection(TextSelection.create(change.doc, from + typed.nodeSize));
  view.dispatch(change.scrollIntoView());
  return true;
}
