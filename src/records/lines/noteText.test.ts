import { expect, test } from 'vitest';
import { textoPlano } from './noteText';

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
