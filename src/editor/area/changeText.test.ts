// @vitest-environment jsdom
import { BlockNoteEditor } from '@blocknote/core';
import { expect, onTestFinished, test } from 'vitest';
import { type PartialRichBlock, type RichEditor, richContentSchema } from '../schema';
import { changeText } from './changeText';

/** "a:Hola *b:Chau" as blocks: the id, then the words. A star makes an item of a list, ">" one below the last. */
function blocks(lines: string): PartialRichBlock[] {
  const all: PartialRichBlock[] = [];
  for (const line of lines.split(' ')) {
    const [id = '', text = ''] = line.replace(/^[*>]/, '').split(':');
    const type = line.startsWith('*') ? 'bulletListItem' : 'paragraph';
    const block = { id, type, content: text, children: [] } as PartialRichBlock;
    if (line.startsWith('>')) all.at(-1)?.children?.push(block);
    else all.push(block);
  }
  return all;
}

const said = (editor: RichEditor) =>
  JSON.stringify(editor.document, ['id', 'type', 'content', 'text', 'children']);

test.each([
  ['a line more above', 'a:Hola b:Chau', 'n:Antes a:Hola b:Chau', 'Cha|u'],
  ['a line less above', 'a:Hola b:Chau c:Fin', 'b:Chau c:Fin', 'Cha|u'],
  ['words before it in its own line', 'b:Chau', 'b:ElChau', 'ElCha|u'],
  ['words behind it in its own line', 'b:Chau', 'b:Chaulindo', 'Cha|ulindo'],
  ['lines below it', 'b:Chau c:Fin', 'b:Chau >d:Más c:Fin', 'Cha|u'],
  ['lines moved around it', 'a:Uno b:Chau c:Fin', 'b:Chau a:Uno c:Fin', 'Cha|u'],
  ['a line in its place', 'a:Uno b:Chau', 'a:Uno b:Otro b-2:Chau', 'Cha|u'],
  [
    'words around it, all below one line',
    '*a:Uno >x:Ya >b:Chau >y:Fin',
    '*a:Uno >x:Yas >b:Chau >y:Fines',
    'Cha|u',
  ],
  ['a line above, to which it is indented', 'a:Uno b:Chau', 'a:Uno >b:Chau', 'Cha|u'],
  ['its line parted before it', 'a:Uno b:Chau', 'a:Uno b:C n:hau', 'ha|u'],
  ['its line joined to the one above', 'a:Uno b:Chau', 'a:UnoChau', 'UnoCha|u'],
  ['other kinds of lines around it', 'a:Uno b:Chau c:Fin', '*a:Uno b:Chau *c:Fin', 'Cha|u'],
])('the cursor stays in its line: %s', (_, before, after, cursor) => {
  const options = { schema: richContentSchema, initialContent: blocks(before) };
  const editor = BlockNoteEditor.create(options) as unknown as RichEditor;
  editor.mount(document.body.appendChild(document.createElement('div')));
  onTestFinished(() => editor.unmount());
  editor.setTextCursorPosition('b', 'end');
  const { from } = editor.prosemirrorState.selection;
  editor._tiptapEditor.commands.setTextSelection(from - 1);

  changeText(editor, blocks(after));
  const expected = BlockNoteEditor.create({
    schema: richContentSchema,
    initialContent: blocks(after),
  });
  expect(said(editor)).toBe(said(expected as unknown as RichEditor));
  const { $from } = editor.prosemirrorState.selection;
  const line = $from.parent.textContent;
  expect(`${line.slice(0, $from.parentOffset)}|${line.slice($from.parentOffset)}`).toBe(cursor);
});

test('the cursor stays in its cell, whatever others write in those around it', () => {
  const table = (id: string, ...rows: string[]): PartialRichBlock => ({
    id,
    type: 'table',
    content: { type: 'tableContent', rows: rows.map((row) => ({ cells: row.split('|') })) },
  });
  const options = { schema: richContentSchema, initialContent: [table('x', 'a|b', 'c|d', 'e|f')] };
  const editor = BlockNoteEditor.create(options) as unknown as RichEditor;
  editor.mount(document.body.appendChild(document.createElement('div')));
  onTestFinished(() => editor.unmount());
  editor.prosemirrorState.doc.descendants((node, at) => {
    if (node.text === 'c') editor._tiptapEditor.commands.setTextSelection(at + 1);
  });
  changeText(editor, [table('y', 'a1|b', 'c|d2', 'e|f3')]);
  editor._tiptapEditor.commands.insertContent('!');
  expect(editor.prosemirrorState.doc.textContent).toBe('a1bc!d2ef3');
});
