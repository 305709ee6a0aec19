// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { render, until } from '../../ui/testing';
import { type Lectura, TextoDeLectura } from '.';

const lectura: Lectura = {
  archivo: (address) => (address === '/stored.png' ? 'https://host.example/signed.png' : address),
  documento: (id) => (id === '2' ? '/share/x?doc=2' : null),
};
const words = (text: string) => [{ type: 'text', text, styles: {} }];
const read = (blocks: object[]) =>
  render(<TextoDeLectura content={JSON.stringify(blocks)} lectura={lectura} />).container;

test('items of a kind are one list, with what lies in them', () => {
  const item = (type: string, text: string, children: object[] = []) => ({
    type,
    content: words(text),
    children,
  });
  const page = read([
    item('bulletListItem', 'a', [item('numberedListItem', 'b')]),
    item('bulletListItem', 'c'),
    item('numberedListItem', 'd'),
  ]);
  const lists = [...page.querySelectorAll('ul, ol')].map((list) => [
    list.tagName,
    list.childElementCount,
  ]);
  expect(lists).toEqual([
    ['UL', 2],
    ['OL', 1],
    ['OL', 1],
  ]);
});

test('what is computed shows its result, in tables and across formats, too', () => {
  const bold = { type: 'text', text: '* a}} euros', styles: { bold: true } };
  const table = { rows: [{ cells: [words('{{a + 1}}'), { content: words('{{b}}') }] }] };
  const page = read([
    { type: 'paragraph', content: words('Son {{a = 10}} y {{b = a * 2}}, {{c') },
    { type: 'paragraph', content: [...words('Total: {{2 '), bold] },
    { type: 'table', content: table },
    { type: 'codeBlock', content: words('{{a}}') },
  ]);
  const lines = [...page.querySelectorAll('p, td, pre')].map((line) => line.textContent);
  expect(lines).toEqual(['Son 10 y 20, {{c', 'Total: 20 euros', '11', '20', '{{a}}']);
});

// As the editor writes them when a text is copied or rewritten.
test.each([
  ['{{a = 10}} y {{a * 2}}', words('{{a = 10}} y {{a * 2}}'), '10 y 20'],
  ['{{2 <b>* 3}}</b> euros', [...words('{{2 * 3}}'), ...words(' euros')], '6 euros'],
  [
    '<span data-ref="doc" data-ref-id="2" data-ref-title="Plan"><svg></svg>Plan</span>',
    [{ type: 'docref', props: { docId: '2', title: 'Plan' } }],
    'Plan → /share/x?doc=2',
  ],
  [
    '<span data-ref="recap" data-ref-id="2" data-ref-title="Lunes">Lunes</span>',
    [{ type: 'recapref', props: { recapId: '2', title: 'Lunes' } }],
    'Lunes',
  ],
  [
    '<span data-ref="file" data-ref-url="/stored.png" data-ref-title="Foto">Foto</span>',
    [{ type: 'fileref', props: { url: '/stored.png', name: 'Foto' } }],
    'Foto → https://host.example/signed.png',
  ],
  ['<span data-math="x">$x$</span>', [{ type: 'inlinemath', props: { code: 'x' } }], 'x'],
  ['<a href="/x">ver</a>', [{ type: 'link', href: '/x', content: words('ver') }], 'ver → /x'],
])('%s reads the same, stored as HTML and as blocks', async (html, content, shown) => {
  const seen = (page: HTMLElement) =>
    [page.textContent, ...[...page.querySelectorAll('a')].map(({ href }) => href)]
      .join(' → ')
      .replace(location.origin, '');
  expect(seen(read([{ type: 'paragraph', content }]))).toBe(shown);
  const page = render(<TextoDeLectura content={`<p>${html}</p>`} lectura={lectura} />).container;
  await until(() => expect(seen(page)).toBe(shown));
});

test('only safe addresses are links, and files show by those that open them', () => {
  const link = (href: string) => ({ type: 'link', href, content: words(href) });
  const reference = (docId: string) => ({ type: 'docref', props: { docId, title: docId } });
  const page = read([
    {
      type: 'paragraph',
      content: [
        link('https://a.example/'),
        link('javascript:alert(1)'),
        reference('2'),
        reference('3'),
      ],
    },
    { type: 'image', props: { url: '/stored.png' } },
    { type: 'image', props: { url: 'javascript:alert(1)' } },
  ]);
  const links = [...page.querySelectorAll('a')].map((each) => each.getAttribute('href'));
  expect(links).toEqual(['https://a.example/', `${location.origin}/share/x?doc=2`]);
  expect([...page.querySelectorAll('img')].map(({ src }) => src)).toEqual([
    'https://host.example/signed.png',
  ]);
});

test('what the editor stored as HTML keeps its headings under the title, and its boxes', async () => {
  const content = `<h1>Acta</h1><h2>Pendientes</h2><ul data-type="taskList">
    <li data-type="taskItem" data-checked="true"><p>Llamar</p></li>
    <li data-type="taskItem" data-checked="false"><p>Escribir</p></li></ul>
    <ul><li><input type="checkbox">Firmar</li></ul><ul><li>Aparte</li></ul>`;
  const page = render(<TextoDeLectura content={content} lectura={lectura} />).container;
  await until(() => expect(page.querySelector('h2')?.textContent).toBe('Acta'));
  expect(page.querySelector('h3')?.textContent).toBe('Pendientes');
  const boxes = [...page.querySelectorAll('input')];
  const seen = boxes.map((box) => [box.getAttribute('aria-label'), box.checked, box.disabled]);
  expect(seen).toEqual([
    ['Llamar', true, true],
    ['Escribir', false, true],
    [null, false, true],
  ]);
  expect(page.querySelectorAll('ul[data-boxes]')).toHaveLength(2);
});
