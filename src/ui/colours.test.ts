import { expect, test } from 'vitest';
import {
  COLOR_MARCA,
  coloresDeEtiqueta,
  contraste,
  fondoDeSuperficie,
  hexARgb,
  mezclar,
  oscurecerHastaContraste,
  tinte,
} from './colours';

test.each([
  ['#abc', [170, 187, 204]],
  ['1c82ff', [28, 130, 255]],
  [' #1C82FF80 ', [28, 130, 255]],
  ['tomato', null],
  ['#abcd', null],
  ['rgba(1,2,3,0.5)', null],
  [undefined, null],
])('reads %s', (text, rgb) => {
  expect(hexARgb(text)).toEqual(rgb);
});

test('tints by intensity, and leaves what it cannot read', () => {
  expect(tinte(COLOR_MARCA)).toBe('rgba(28,130,255,0.1)');
  expect(tinte(COLOR_MARCA, 'fuerte', true)).toBe('rgba(28,130,255,0.24)');
  expect(tinte(COLOR_MARCA, 'toString')).toBe('rgba(28,130,255,0.1)');
  expect(tinte('tomato')).toBe('tomato');
});

test('mixes a colour over a base', () => {
  expect(mezclar('#1C82FF', 1, '#000000')).toBe('#1c82ff');
  expect(mezclar('#1C82FF', 0, '#102030')).toBe('#102030');
  expect(mezclar('#000000', 0.5)).toBe('#808080');
  expect(mezclar('none', 0.5, '#102030')).toBe('#102030');
  expect(fondoDeSuperficie(null, true)).toBe('#03070f');
});

test('measures and reaches contrast', () => {
  expect(contraste('#fff', '#000')).toBeCloseTo(21);
  expect(contraste(COLOR_MARCA, COLOR_MARCA)).toBe(1);
  expect(oscurecerHastaContraste('#000000', '#ffffff')).toBe('#000000');
  expect(oscurecerHastaContraste('#ffffff', '#000000')).toBe('#ffffff');
  // Nothing darker than black reads on black.
  expect(oscurecerHastaContraste('#333333', '#000000')).toBe('#000000');
});

test.each([COLOR_MARCA, '#facc15', '#7dd3fc', '#ffffff'])(
  'the text of a %s label reads',
  (colour) => {
    const { texto } = coloresDeEtiqueta(colour);
    expect(contraste(texto, mezclar(colour, 0.16))).toBeGreaterThanOrEqual(4.5);
    expect(coloresDeEtiqueta(colour, true).texto).toBe('#ffffff');
  },
);
