// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { esCodigoPegado } from './pastedCode';

const typed = { inputType: 'insertText', data: '6' };
const pasted = { inputType: 'insertFromPaste', data: null };

it.each([
  ['the last digit typed', typed, '123456', '12345', false],
  ['a paste', pasted, '123 456', '', true],
  ['a keyboard suggestion', { inputType: 'insertText', data: '123456' }, '123456', '', true],
  ['an autofill without a kind', {}, '123456', '', true],
  ['a last digit without a kind', {}, '123456', '12345', false],
  ['a letter among the digits', pasted, '12345A', '', false],
  ['five digits', pasted, '12345', '', false],
])('%s', (_, input, value, valorAnterior, arrivedWhole) => {
  const event = new InputEvent('input', input);
  expect(esCodigoPegado(event, value, { valorAnterior })).toBe(arrivedWhole);
});
