import { expect, test } from 'vitest';
import { contarPalabras, esTextoSustancial, filtroDeEcos } from './heardText';

const passing = (texts: string[]) => {
  const { pasa } = filtroDeEcos();
  return texts.map((text) => pasa(text));
};

test('a short text is an echo from its third time on', () => {
  expect(passing(['¡Gracias!', 'gracias.', 'GRACIAS', 'hola', 'Gracias'])).toEqual([
    true,
    true,
    false,
    true,
    false,
  ]);
});

test.each([
  [6, false],
  [7, true],
])('behind %i other short texts an echo passes: %s', (count, passes) => {
  const others = Array.from({ length: count }, (_, index) => `dato ${index}`);
  expect(passing(['sí', 'sí', ...others, 'sí']).at(-1)).toBe(passes);
});

test('a whole sentence passes however often it is said, and no words never pass', () => {
  const sentence = 'uno dos tres cuatro cinco';
  expect(passing([sentence, sentence, sentence, '… ¿?', ''])).toEqual([
    true,
    true,
    true,
    false,
    false,
  ]);
});

test('words are counted without the marks between them', () => {
  expect(esTextoSustancial('uno, dos… tres - cuatro')).toBe(false);
  expect(esTextoSustancial('Привет, это пять слов здесь')).toBe(true);
  expect([' ', 'a\n b - c'].map(contarPalabras)).toEqual([0, 4]);
});
