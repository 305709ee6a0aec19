import { Schema } from 'prosemirror-model';
import { EditorState, TextSelection } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import { expect, test } from 'vitest';
import { typeIntoField } from './protectFields';

const schema = new Schema({
  nodes: { doc: { content: 'line' }, line: { content: 'text*' }, text: {} },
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
