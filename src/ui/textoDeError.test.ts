import { expect, it } from 'vitest';
import { textoDeError, textoDeFallo } from './textoDeError';

it.each([
  [new Error(' Ese digest ya no está. '), 'Ese digest ya no está.'],
  [new Error('HTTP 403'), 'otherwise'],
  [new Error('Upload error: HTTP 500'), 'otherwise'],
  [new Error('JWT_EXPIRED'), 'otherwise'],
  [new Error('Failed to fetch'), 'otherwise'],
  [new TypeError('x is not a function'), 'otherwise'],
  ['a text', 'otherwise'],
])('%s reads %s', (error, text) => {
  expect(textoDeError(error, 'otherwise')).toBe(text);
});

it.each([
  ['Email o contraseña incorrectos.', 'Email o contraseña incorrectos.'],
  ['Failed to fetch', 'El servidor no responde. Revisá tu conexión y probá de nuevo.'],
  ['HTTP 502', 'No se pudo completar. Probá de nuevo.'],
])('a sign-in that fails with "%s" says "%s"', (failure, text) => {
  expect(textoDeFallo(failure)).toBe(text);
});
