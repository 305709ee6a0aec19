import { expect, test } from 'vitest';
import { isStronglyMarkdown, looksLikeMarkdown } from './looksLikeMarkdown';

const no = [false, false];
const weak = [true, false];
const strong = [true, true];

test.each([
  ['Hola, ¿qué tal? 3 * 4 = 12', no],
  ['# Título', strong],
  ['#etiqueta', no],
  ['un **día** bueno', weak],
  ['2 ** 3 ** 4', no],
  ['un __día__ bueno', weak],
  ['mi__variable__x', no],
  ['- uno', weak],
  ['- uno\n* dos', strong],
  ['-5 grados', no],
  ['1. uno\n2. dos', strong],
  ['Nació en 1980. Después', no],
  ['> cita', strong],
  ['```\nx\n```', strong],
  ['| a | b |\n|---|:--|\n| 1 | 2 |', strong],
  ['a | b\n---|--\n1 | 2', no],
  ['-\n\nuno', no],
])('%j', (text, found) =>
  expect([looksLikeMarkdown(text), isStronglyMarkdown(text)]).toEqual(found),
);
