// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { blocksAsHtml } from '../../records/blocksAsHtml';
import { hiddenEditor } from '../together/hiddenEditor';
import { blocksJsonToHtml } from './blocksJsonToHtml';
import { chipMarkup } from './chipMarkup';
import { contentToPlainText, previewHtml } from './preview';
import { storedToBlocks } from './toBlocks';

const text = (words: string, styles = {}) => ({ type: 'text', text: words, styles });
const block = (type: string, ...content: object[]) => ({ type, content });
const json = (...blocks: object[]) => JSON.stringify(blocks);

test.each([
  [null, ''],
  ['[]', ''],
  ['[1] Introducción', '[1] Introducción'],
  [
    json(
      block('bulletListItem', text('a')),
      { ...block('checkListItem', text('b')), children: [block('numberedListItem', text('c'))] },
      block('numberedListItem', text('d')),
    ),
    '<ul><li>a</li><li>b<ol><li>c</li></ol></li></ul><ol><li>d</li></ol>',
  ],
  [json({ ...block('heading', text('A<b')), props: { level: 5 } }), '<h3>A&lt;b</h3>'],
  [json({ type: 'mermaid', props: { code: 'x' } }, { type: 'image', props: {} }), '<p></p>'],
  [
    json(block('paragraph', text('x', { bold: true, code: true, strike: true }))),
    '<p><s><strong><code>x</code></strong></s></p>',
  ],
  [
    json({ type: 'file', props: { url: 'https://a.b/c"d.pdf' } }),
    '<p><a href="https://a.b/c&quot;d.pdf">c&quot;d.pdf</a></p>',
  ],
  [
    json({
      type: 'table',
      content: { rows: [{ cells: [[text('a')], { content: [text('b')] }] }] },
    }),
    '<table><tbody><tr><td>a</td><td>b</td></tr></tbody></table>',
  ],
])('%s is read on a phone as %s', (content, html) => expect(blocksJsonToHtml(content)).toBe(html));

test.each([
  { type: 'math', props: { code: 'a < "b"' } },
  { type: 'mermaid', props: { code: 'graph TD\n  A --> B', width: 320 } },
  { type: 'checkListItem', props: { checked: true }, content: [text('hecho')] },
  block('paragraph', { type: 'inlinemath', props: { code: 'x^2' } }),
  block('paragraph', {
    type: 'fileref',
    props: { fileId: '7', url: 'https://a.b/c?d=1&e=2', name: 'Oferta "A"', mime: 'text/plain' },
  }),
])('an editor reads back $type', (written) => {
  const html = blocksAsHtml(chipMarkup, { isReadBack: true })([written]);
  expect(storedToBlocks(html, hiddenEditor())).toMatchObject([written]);
});

test('a reference keeps its id and title, whatever is in them', () => {
  const chip = { type: 'docref', props: { docId: '7', title: 'Plan "A" <b>' } };
  const page = document.createElement('div');
  page.innerHTML = blocksJsonToHtml(json(block('paragraph', chip, { type: 'fileref', props: {} })));
  const [reference, file] = page.querySelectorAll<HTMLElement>('[data-ref]');
  expect(reference?.dataset).toMatchObject({ ref: 'doc', refId: '7', refTitle: 'Plan "A" <b>' });
  expect([reference?.textContent, file?.textContent]).toEqual(['Plan "A" <b>', 'Documento']);
});

const written = json(block('heading', text('List<String>')), {
  ...block('bulletListItem', { type: 'link', href: '/x', content: [text('ver')] }),
  children: [block('paragraph', text('dentro'))],
});

test('a preview shows text as text, and what lies in columns without their empty lines', () => {
  const column = {
    type: 'column',
    children: [block('paragraph', text('List<String>')), block('paragraph')],
  };
  expect(previewHtml(json({ type: 'columnList', children: [column] }))).toBe(
    '<p>List&lt;String&gt;</p>',
  );
  expect(previewHtml(' <p>a</p> ')).toBe('<p>a</p>');
});

test.each([
  [written, 'List<String>\nver\ndentro'],
  ['<h1>Uno</h1><p>dos&eacute;<br>tres</p><p></p><p></p><p></p><p>4</p>', 'Uno\ndosé\ntres\n\n4'],
  ['<p>R&amp;D, ho<b>la</b></p><table><tr><td>a</td><td>b</td></tr></table>', 'R&D, hola\na\nb'],
  ['<ul><li>a<ul><li>b</li></ul></li><li><p>c</p><ol><li>d</li></ol></li></ul>', 'a\nb\n\nc\nd'],
  ['', ''],
])('%s is copied as %j', (content, plain) => expect(contentToPlainText(content)).toBe(plain));
