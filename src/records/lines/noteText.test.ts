import { expect, test } from 'vitest';
import { textoDeRenglones, textoPlano } from './noteText';
import { LEVELS, splitNoteLines } from './outline';

const line = (type: string, text: string, children: object[] = []) => ({
  type,
  content: text
    ? [
        { type: 'text', text },
        { type: 'mention', props: { name: 'Ana' } },
      ]
    : [],
  children,
});

test.each([
  [
    JSON.stringify([
      line('paragraph', 'Uno  dos'),
      line('bulletListItem', 'Tres', [line('checkListItem', 'Cuatro')]),
      line('bulletListItem', '', [line('paragraph', 'Cinco')]),
    ]),
    'Uno dos\n- Tres\n  - Cuatro\n  Cinco',
  ],
  [
    '<p>Uno &amp;lt;</p><ul><li><p>Dos</p><ul><li>Tres</li></ul></li></ul><p></p>',
    'Uno &lt;\n- Dos\n  - Tres',
  ],
  ['[no es JSON] <b>hola</b>', '[no es JSON] hola'],
  ['', ''],
])('%s', (content, text) => expect(textoPlano(content)).toBe(text));

test('reading a note tells what was ticked off or struck through, and leaves code out', () => {
  const struck = [{ type: 'text', text: 'Dos', styles: { strike: true } }];
  const blocks = [
    { type: 'checkListItem', props: { checked: true }, content: [{ type: 'text', text: 'Uno' }] },
    { type: 'paragraph', content: [...struck, { type: 'text', text: ' ' }] },
    { type: 'paragraph', content: [...struck, { type: 'text', text: ' y tres' }] },
    line('codeBlock', 'call(me)'),
  ];
  expect(textoDeRenglones(JSON.stringify(blocks))).toBe('- [x] Uno\n[x] Dos\nDos y tres');
  const html = '<ul><li><input type="checkbox" checked>Uno</li></ul><pre>call(me)</pre><p>Dos</p>';
  expect(textoDeRenglones(html)).toBe('- [x] Uno\nDos');
});

test('an outline that goes on for ever keeps all its lines, and none carries them all', () => {
  const levels = 8000;
  const text = textoPlano('<ul><li>a'.repeat(levels));
  expect(text.length).toBeLessThan(levels * 100);
  const lines = splitNoteLines(text);
  expect(lines).toHaveLength(levels);
  expect(Math.max(...lines.map(({ ancestorTexts }) => ancestorTexts.length))).toBe(LEVELS);
});
