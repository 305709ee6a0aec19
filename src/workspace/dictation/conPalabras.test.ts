import { expect, it } from 'vitest';
import { conPalabras } from './conPalabras';

it.each([
  ['', 0, 'llamar'],
  ['Mañana ', 7, 'Mañana llamar'],
  // Typed while the words were still on their way.
  ['Mañana a Ana ', 7, 'Mañana llamar a Ana '],
  ['Ya', 7, 'Ya llamar'],
])('%j at %i', (texto, lugar, expected) =>
  expect(conPalabras(texto, 'llamar', lugar)).toBe(expected),
);
