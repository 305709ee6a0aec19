// @vitest-environment jsdom
import { BlockNoteEditor } from '@blocknote/core';
import { expect, onTestFinished, test } from 'vitest';
import { type RichEditor, richContentSchema } from '../schema';
import { isLink, typedLinks } from './typedLinks';

test.each([
  ['ver https://a.b/c, y', ['https://a.b/c']],
  ['ver https://a.b/c?d=1. Y', ['https://a.b/c?d=1']],
  ['ver (www.diario.com.py), y', ['https://www.diario.com.py']],
  ['ver diario.com.\n', ['https://diario.com']],
  ['a ana@diario.com; y', ['mailto:ana@diario.com']],
  ['ver https://a.b/c y', ['https://a.b/c']],
  ['ver informe.py, notas.md y run.sh ', []],
])('of «%s» this is a link: %j', (words, links) => {
  const editor = editorWith();
  const view = editor.prosemirrorView;
  for (const sign of words) {
    if (sign === '\n') editor._tiptapEditor.commands.keyboardShortcut('Enter');
    else view.dispatch(view.state.tr.insertText(sign));
  }
  const found = [...view.dom.querySelectorAll('a')];
  expect(found.map((link) => link.getAttribute('href'))).toEqual(links);
  for (const link of found) expect(link.href).toContain(link.textContent);
});

test('the blank behind an endless word comes at once', () => {
  const view = editorWith().prosemirrorView;
  view.dispatch(view.state.tr.insertText('a'.repeat(60_000)));
  const start = performance.now();
  view.dispatch(view.state.tr.insertText(' '));
  expect(performance.now() - start).toBeLessThan(400);
});

function editorWith() {
  const options = {
    schema: richContentSchema,
    extensions: [typedLinks()],
    links: { isValidLink: isLink },
  };
  const editor = BlockNoteEditor.create(options) as unknown as RichEditor;
  editor.mount(document.body.appendChild(document.createElement('div')));
  onTestFinished(() => editor.unmount());
  return editor;
}
