// @vitest-environment jsdom
import { BlockNoteEditor } from '@blocknote/core';
import { expect, onTestFinished, test } from 'vitest';
import { textoDeBloques } from '../../records/richContent';
import { type PartialRichBlock, type RichEditor, richContentSchema } from '../schema';
import { goBackTo } from './goBackTo';

/** "a:Hola b:Chau-ya": the id of each line, then its words with dashes between them. */
const blocks = (lines: string) =>
  lines.split(' ').map((line): PartialRichBlock => {
    const [id = '', words = ''] = line.split(':');
    return { id, type: 'paragraph', content: words.replaceAll('-', ' ') };
  });

const asHtml = (lines: string) =>
  blocks(lines)
    .map(({ content }) => `<p>${content}</p>`)
    .join('');

/** As each text ends: with an empty line. */
function editorWith(lines: string): RichEditor {
  const options = { schema: richContentSchema, initialContent: blocks(`${lines} end:`) };
  const editor = BlockNoteEditor.create(options) as unknown as RichEditor;
  editor.mount(document.body.appendChild(document.createElement('div')));
  onTestFinished(() => editor.unmount());
  return editor;
}

const stored = { 'has ids': (lines: string) => JSON.stringify(blocks(lines)), 'is HTML': asHtml };

test.each([
  ['nobody wrote since', 'a:Uno b:Dos', 'a:Uno-y c:Tres', 'a:Uno-y c:Tres', 'Uno/Dos'],
  [
    'others wrote lines, and on in those that go: each stays in its place',
    'a:Uno b:Dos',
    'a:Uno b:Dos-final c:Tres d:Cuatro',
    'a:Uno n:Nueva b:Dos-final c:Tres-hoy d:Cuatro-ya e:Cinco',
    'Uno/Nueva/Dos/Tres hoy/Cuatro ya/Cinco',
  ],
  [
    'others went on behind words that go',
    'a:Uno b:Dos',
    'a:Uno-y b:Dos',
    'a:Uno-y-más b:Dos-suyo',
    'Uno y más/Dos suyo',
  ],
])('an earlier text comes back where %s', (_, earlier, seen, now, left) => {
  for (const [how, store] of Object.entries(stored)) {
    const editor = editorWith(now);
    goBackTo(editor, store(earlier), editorWith(seen).document);
    const said = textoDeBloques(JSON.stringify(editor.document)).trim().replaceAll('\n', '/');
    expect(said, how).toBe(left);
    // Whoever writes in a line that stands in both goes on there.
    expect(editor.document[0]?.id, how).toBe('a');
  }
});
