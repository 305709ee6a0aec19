// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { cambiarIdioma } from '../../i18n';
import { flattenToTextBlocks, needsFlattening } from './flatten';
import { migrateStoredBlocks } from './migrate';
import { prepareStoredHtml } from './prepareHtml';
import { splitPastedMath } from './splitPastedMath';

cambiarIdioma('es', { reload: false });

const text = (words: string) => ({ type: 'text', text: words, styles: {} });
const words = (...content: object[]) => ({ type: 'paragraph', content });
const line = (...content: object[]) => ({ ...words(...content), children: [] });
const formula = (code: string) => ({ type: 'inlinemath', props: { code } });

test('older references and files are read as chips, and nothing else changes', () => {
  const link = (href: string, ...content: object[]) => ({ type: 'link', href, content });
  const docref = (docId: string, title: string) => ({ type: 'docref', props: { docId, title } });
  const kept = { id: 'k', type: 'file', props: { name: '', url: '' } };
  const child = { id: 'c', ...line(link('#qvdoc-17', text('Pl'), text('an')), link('#qvdoc-9')) };
  const file = { url: 'https://a.b/c', name: '', caption: 'Ver' };
  expect(
    migrateStoredBlocks([
      { id: 'f', type: 'file', props: file, children: [child] },
      kept,
      line(link('#qvdoc-', text('x'))),
    ]),
  ).toEqual([
    {
      id: 'f',
      type: 'paragraph',
      props: {},
      content: [
        { type: 'fileref', props: { fileId: '', url: 'https://a.b/c', name: 'Archivo', mime: '' } },
        text(' Ver'),
      ],
      children: [{ ...child, content: [docref('17', 'Plan'), docref('9', 'Documento')] }],
    },
    kept,
    line(link('#qvdoc-', text('x'))),
  ]);
  expect(migrateStoredBlocks('x')).toBe('x');
});

test('a piece that lacks something costs none of the others', () => {
  const whole = line(text('Hola'));
  const broken = [
    null,
    { type: 'link', href: 'https://a.b' },
    line(null as never, { type: 'text' }, { type: 'link', href: 'https://a.b' }),
    { type: 'table' },
  ];
  const link = { type: 'link', href: 'https://a.b', content: 'https://a.b' };
  expect(migrateStoredBlocks([whole, ...broken])).toEqual([
    whole,
    words(link),
    line(link),
    { ...words(), props: {} },
  ]);
});

test.each([
  ['<p>a</p><p> </p><p></p>', '<p>a</p><p>\u200b</p><p>\u200b</p>'],
  ['<p><br></p><p>a<br></p><p><br><br></p>', '<p>\u200b</p><p>a<br></p><p><br><br></p>'],
  ['<ul><li><p>uno</p><p>dos</p></li></ul>', '<ul><li>uno<br>dos</li></ul>'],
  [
    '<ul><li data-checked="true"><p>a</p></li></ul>',
    '<ul><li data-checked="true"><input type="checkbox" checked="">a</li></ul>',
  ],
  ['<table><colgroup><col></colgroup><tbody></tbody></table>', '<table><tbody></tbody></table>'],
])('%s is read as %s', (html, prepared) => expect(prepareStoredHtml(html)).toBe(prepared));

test.each([
  ['Cuesta $5 y $10', null],
  ['$$$$', null],
  ['Hola', null],
  [
    '$x^2$ y $$\\int f$$',
    [words(formula('x^2'), text(' y')), { type: 'math', props: { code: '\\int f' } }],
  ],
  [
    'Uno  \n\n$$\na\n$$\n y $ b$',
    [words(text('Uno')), { type: 'math', props: { code: 'a' } }, words(text(' y $ b$'))],
  ],
])('%j is pasted as %j', (pasted, blocks) => expect(splitPastedMath(pasted)).toEqual(blocks));

test('a note keeps the words of what it can’t hold', () => {
  const cell = (...content: object[]) => ({ type: 'tableCell', content });
  const rows = [{ cells: [cell(text('Ana ')), cell(), [text('3')]] }, { cells: [cell()] }];
  const rich = [
    { id: '1', type: 'table', content: { rows } },
    { id: '2', type: 'codeBlock', content: [text('a  \n\nb')] },
    { id: '3', ...line(text('Sea '), formula('x')), children: [{ type: 'image' }] },
    { type: 'columnList', children: [{ type: 'column', children: [line(text('en columna'))] }] },
    { type: 'mermaid', props: { code: 'graph TD' } },
  ];
  expect(rich.map((block) => needsFlattening([block]))).toEqual([true, true, true, true, true]);
  const flat = flattenToTextBlocks(rich);
  expect(flat).toEqual([
    line(text('Ana · 3')),
    line(text('a')),
    line(text('b')),
    line(text('Sea '), text('x')),
    line(text('en columna')),
    line(text('graph TD')),
  ]);
  expect(needsFlattening(flat)).toBe(false);
});
