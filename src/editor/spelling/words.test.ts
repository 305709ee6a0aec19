import { expect, test } from 'vitest';
import { placesOf, wordsToCheck } from './words';

test.each([
  ['La cancion es linda. Tenés razón.', 'cancion linda Tenés razón'],
  ['Hablé con Marta. Después vino «Otro» día', 'Hablé con Después vino Otro día'],
  ['ver notas.txt, x86, user_id, ana@sur.com y https://sur.com', 'ver'],
  ['iPhone de la ONU', ''],
  ['{{total = cantida * 3}} y la cantidad', 'cantidad'],
  ["It doesn't, we can’t, 'tis Ana's", "doesn't can’t tis"],
  ['¿Vamos? — Vamos', 'Vamos'],
  ['cancio\u0301n', 'cancio\u0301n'],
])('of "%s" it checks "%s"', (line, words) => {
  expect(wordsToCheck(line).join(' ')).toBe(words);
});

test('a word is found where it stands alone', () => {
  expect(placesOf('cancion', 'cancion, cancion2 cancionero (cancion)')).toEqual([0, 30]);
  expect(placesOf('cantida', '{{x = cantida}} cantida')).toEqual([16]);
});
