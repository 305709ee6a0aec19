// @vitest-environment jsdom
import { BlockNoteEditor } from '@blocknote/core';
import { expect, onTestFinished, test } from 'vitest';
import { textoDeBloques } from '../../records/richContent';
import { changeText } from '../area/changeText';
import { serialize } from '../area/serialize';
import { type PartialRichBlock, type RichEditor, richContentSchema } from '../schema';
import { keepOthers } from './keepOthers';
import { undoSteps } from './undoSteps';

const line = (text: string): PartialRichBlock => ({
  id: text.toUpperCase(),
  type: 'paragraph',
  content: text,
});

function editorWith(...lines: string[]) {
  const options = {
    schema: richContentSchema,
    extensions: [undoSteps(), keepOthers()],
    initialContent: lines.map(line),
  };
  const editor = BlockNoteEditor.create(options) as unknown as RichEditor;
  editor.mount(document.body.appendChild(document.createElement('div')));
  onTestFinished(() => editor.unmount());
  const text = () => serialize(editor.prosemirrorState.doc);
  return {
    editor,
    /** As by a quick typist. A line break is the key for it. */
    type(words: string) {
      editor.setTextCursorPosition(editor.document[0] ?? '', 'end');
      const view = editor.prosemirrorView;
      const enter = new KeyboardEvent('keydown', { key: 'Enter' });
      for (const sign of words) {
        if (sign === '\n') view.someProp('handleKeyDown', (handle) => handle(view, enter));
        else view.dispatch(view.state.tr.insertText(sign));
      }
    },
    /** A colleague's change, as it comes with the stored text. */
    hear: (before: string, after: string) =>
      changeText(editor, JSON.parse(text().replace(before, after))),
    lines: () => textoDeBloques(text()).trim().split('\n'),
  };
}

test.each([
  [
    'lines of which they fill in the first',
    '\nTema 1\nTema 2',
    'Tema 1',
    'Tema 1: Beto',
    ['uno', 'Tema 1: Beto'],
  ],
  ['words among which they write', ' y martes', 'martes', 'Beto y martes', ['uno Beto y']],
  ['words behind which they write', ' y martes', 'martes', 'martes, Beto', ['uno, Beto']],
])('what a colleague has written stays when one takes back %s', (_, typed, before, after, left) => {
  const { editor, type, hear, lines } = editorWith('uno');
  type(typed);
  hear(before, after);
  const whole = lines();
  for (let times = 0; times < 2; times++) {
    editor.undo();
    expect(lines()).toEqual(left);
    editor.redo();
    expect(lines()).toEqual(whole);
  }
  hear('Beto', 'Beto y Carla');
  editor.undo();
  expect(lines().join()).toContain('Beto y Carla');
});

test('a summary that is taken back leaves what a colleague has written in it, and later undoings find their words', () => {
  const { editor, type, hear, lines } = editorWith('Viejo');
  type(' y mío');
  changeText(editor, [line('Nuevo'), line('Punto')], { canUndo: true });
  hear('Punto', 'Punto de Beto');
  editor.undo();
  expect(lines()).toEqual(['Viejo y mío', 'Punto de Beto']);
  editor.undo();
  expect(lines()).toEqual(['Viejo', 'Punto de Beto']);
});

test('what a colleague has written in a table stays there when one takes back having moved it', () => {
  const { editor, hear } = editorWith('uno', 'dos');
  const words = () => editor.prosemirrorState.doc.textContent;
  const rows = [{ cells: ['Quién', 'Qué'] }, { cells: ['', 'Eva'] }];
  const table: PartialRichBlock = { type: 'table', content: { type: 'tableContent', rows } };
  const [{ id } = { id: '' }] = editor.insertBlocks([table], 'UNO', 'before');
  editor.setTextCursorPosition(id);
  editor.moveBlocksDown();
  editor.moveBlocksDown();
  hear('Eva', 'Eva y Beto');
  for (let times = 0; times < 2; times++) {
    editor.undo();
    expect(words()).toBe('unoQuiénQuéEva y Betodos');
    editor.redo();
    expect(words()).toBe('unodosQuiénQuéEva y Beto');
  }
});

test('one undoing brings back all that was deleted', () => {
  const { editor, lines } = editorWith('uno', 'dos');
  const { commands } = editor._tiptapEditor;
  commands.selectAll();
  commands.deleteSelection();
  editor.undo();
  expect(lines()).toEqual(['uno', 'dos']);
});
