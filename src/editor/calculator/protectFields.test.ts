import { Schema } from 'prosemirror-model';
import { EditorState, TextSelection } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import { expect, test } from 'vitest';
import { formatsField, typeIntoField } from './protectFields';

const schema = new Schema({
  nodes: { doc: { content: 'line' }, line: { content: 'text*' }, text: {} },
  marks: { bold: {}, textColor: {} },
});

const FIELD = '{{a * b}}';

test.each<[string, boolean, { at?: number; mark?: string; from?: string }]>([
  ['somebody makes bold', true, {}],
  ['somebody makes bold outside of it', false, { at: 0 }],
  ['somebody colours', false, { mark: 'textColor' }],
  // The copies of the text would differ.
  ['a colleague makes bold', false, { from: 'y-sync$' }],
  ['an undo makes bold', false, { from: 'history$' }],
])('a field that %s is kept from it: %s', (_, isKept, { at = 7, mark = 'bold', from }) => {
  const text = `Total: ${FIELD}`;
  const doc = schema.node('doc', null, schema.node('line', null, schema.text(text)));
  const change = EditorState.create({ doc }).tr.addMark(at + 1, at + 5, schema.mark(mark));
  if (from) change.setMeta(from, {});
  expect(formatsField(change)).toBe(isKept);
});

test('typing over a selection between braces goes on behind what was typed', () => {
  const text = '{{precio = 1200}}';
  const doc = schema.node('doc', null, schema.node('line', null, schema.text(text)));
  const from = text.indexOf('1200') + 1;
  const view = {
    state: EditorState.create({ doc, selection: TextSelection.create(doc, from, from + 4) }),
    dispatch(change) {
      this.state = this.state.apply(change);
    },
  } as EditorView;
  for (const letter of '567') {
    const { from, to } = view.state.selection;
    expect(typeIntoField(view, from, to, letter)).toBe(true);
  }
  expect(view.state.doc.textContent).toBe('{{precio = 567}}');
});
