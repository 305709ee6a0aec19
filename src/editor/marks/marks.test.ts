import { expect, test } from 'vitest';
import { declaredMarker } from './declaredMarker';
import { likenessOf, lineText, sought } from './matchSentence';
import { placeMarks } from './placeMarks';
import type { EstadosDeLineas, IntelSentence } from './types';

test.each([
  ['✅ Llamar', ['T', 0, 2, 'Llamar']],
  [' - ☑\ufe0f\t Ir', ['T', 3, 7, 'Ir']],
  ['2) 🏁Listo', ['M', 3, 5, 'Listo']],
  ['⏰ 09:30 — Mar', ['R', 0, 2, '09:30 — Mar']],
  ['✔ sin selector', null],
  ['Hoy ✅', null],
])('%j is declared as %j', (text, found) => {
  const marker = declaredMarker(text);
  expect(marker && [marker.cls, marker.from, marker.to, marker.resto]).toEqual(found);
});

const sentence = (cls: string, text: string, more: Partial<IntelSentence> = {}): IntelSentence => ({
  id: text,
  cls,
  text,
  ...more,
});

/** The marks of a note, one line a text: place, class, and what it shows. */
function marksOf(note: string, sentences: IntelSentence[], estados: EstadosDeLineas = new Map()) {
  const lines = note.split('\n').map((text, at) => {
    const marker = declaredMarker(text);
    const line = lineText(text, marker);
    const possible = sentences.map(sought).flatMap((each) => {
      const likeness = likenessOf(line, each);
      return likeness ? { ...each, likeness } : [];
    });
    return { at, marker, sentences: possible };
  });
  const { marks, hidden } = placeMarks(lines, estados);
  const shown = marks.map(({ at, cls, declarado, estado, ambiguity, urgency }) =>
    [at, cls, declarado && 'written', estado, ambiguity, urgency && 'urgent']
      .filter((each) => each || each === 0)
      .join(' '),
  );
  return [...shown, ...hidden.map(({ from }) => `hidden ${from}`)];
}

test.each<[string, string, IntelSentence[], string[]]>([
  [
    'the line that each sentence is, where several begin alike',
    'Llamar a Ana por el presupuesto y más\nLlamar a Ana por el presupuesto\nLlamar a Ana por el menú',
    [
      sentence('T', 'Llamar a Ana por el presupuesto'),
      sentence('D', 'Llamar a  Ana por el\u200b presupuesto y más'),
      sentence('M', 'Llamar a Ana por el lugar'),
      sentence('R', 'Llamar a Ana por el día'),
    ],
    ['0 D', '1 T', '2 M'],
  ],
  [
    'two sentences of one line',
    'Llamar a Ana por la mañana. Llamar a Ana por la tarde.\nLlamar a Ana por la noche',
    [
      sentence('T', 'Llamar a Ana por la mañana.'),
      sentence('T', 'Llamar a Ana por la tarde.'),
      sentence('D', 'Llamar a Ana por la noche'),
    ],
    ['0 T urgent', '0 T', '1 D'],
  ],
  [
    'few words only where the line is declared',
    'Ir\n✅ Ir ya',
    [sentence('T', 'Ir')],
    ['1 T written', 'hidden 1'],
  ],
  [
    'a declared line without a sentence',
    '✅ Pagar\n✅\n🏁 Ya',
    [],
    ['0 T written', '2 M written', 'hidden 0', 'hidden 2'],
  ],
  [
    'what was written over what was inferred',
    '📌 Usar la base nueva',
    [sentence('T', 'Usar la base nueva', { acc: 0, estado: 'hecha' })],
    ['0 D written', 'hidden 0'],
  ],
  [
    'a reminder',
    '⏰ 09:30 — Llamar al banco',
    [sentence('R', 'Llamar al banco')],
    ['0 R written', 'hidden 0'],
  ],
  ['no reminder', '⏰ 09:30 — Llamar al banco', [], []],
  [
    'why a task is hard to understand, and presses',
    'Ver eso mañana con todos',
    [sentence('T', 'Ver eso mañana con todos', { acc: 0 })],
    ['0 T muy_ambigua urgent'],
  ],
  ['no other classes', 'Una línea cualquiera', [sentence('X', 'Una línea cualquiera')], []],
])('marks show %s', (_, note, sentences, marks) => expect(marksOf(note, sentences)).toEqual(marks));

test('the state of a line ends its doubts', () => {
  const estados: EstadosDeLineas = new Map([['llamar a jose', { estado: 'hecha' }]]);
  const task = sentence('T', 'llamar a alguien', { textoTarea: 'Llamar a José', acc: 0 });
  expect(marksOf('llamar a alguien', [task], estados)).toEqual(['0 T hecha']);
});
