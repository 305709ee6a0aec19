import { expect, it } from 'vitest';
import { nombreYTexto } from './nombreYTexto';

const WORDS = 'palabra '.repeat(20).trim();

it.each([
  ['Comprar pan.', { nombre: 'Comprar pan.', cuerpo: '' }],
  ['Ideas\n- una\n- otra', { nombre: 'Ideas', cuerpo: 'Ideas\n- una\n- otra' }],
  [`Llamar a Ana. ${WORDS}`, { nombre: 'Llamar a Ana', cuerpo: `Llamar a Ana. ${WORDS}` }],
  [WORDS, { nombre: `${'palabra '.repeat(12).trim()}…`, cuerpo: WORDS }],
  ['x'.repeat(150), { nombre: `${'x'.repeat(100)}…`, cuerpo: 'x'.repeat(150) }],
])('%j', (text, expected) => expect(nombreYTexto(text)).toEqual(expected));
