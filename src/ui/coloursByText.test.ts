import { expect, test } from 'vitest';
import { colorDePersona, colorPorTexto } from './coloursByText';

test('a text keeps its colour', () => {
  expect(['', 'a', 'casa'].map(colorPorTexto)).toEqual(['#1C82FF', '#10b981', '#ef4444']);
  // Of the second half of a character outside the basic plane a person's colour knows nothing.
  expect(colorDePersona('😀')).toBe(colorDePersona('😁'));
  expect(colorDePersona(null)).toBe('#1C82FF');
});
