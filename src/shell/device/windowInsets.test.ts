/*
 * Checks `windowInsets` alone, with plain sizes and no browser: when the page counts as a window,
 * and which insets it then gets. The screen is 1366 by 1024 throughout.
 */
import { expect, it } from 'vitest';
import { type WindowMeasure, windowInsets } from './windowInsets';

const usual = { arriba: 44, izquierda: 100, derecha: 0 };

it.each<[string, WindowMeasure | undefined, [number, number], ReturnType<typeof windowInsets>]>([
  ['the screen turned', undefined, [1024, 1366], null],
  ['the screen but for a pixel', undefined, [1023, 1366], null],
  ['a part of the screen', undefined, [900, 1366], usual],
  ['an unknown size', undefined, [0, 1366], null],
  ['a window by the app’s word', { enVentana: true }, [1366, 1024], usual],
  ['the screen by the app’s word', { enVentana: false, arriba: 10 }, [900, 1366], null],
  ['measured insets', { arriba: 10.2 }, [900, 1366], { arriba: 11, izquierda: 0, derecha: 0 }],
  ['measures of no use', { arriba: Number.NaN, derecha: -3 }, [900, 1366], usual],
])('%s', (_name, measure, [ancho, alto], insets) => {
  // The first case, 1024 by 1366, is this screen turned; 900 by 1366 fits neither way round.
  const size = { ancho, alto, pantallaAncho: 1366, pantallaAlto: 1024 };
  expect(windowInsets(measure, size)).toEqual(insets);
});
