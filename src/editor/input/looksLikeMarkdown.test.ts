import { expect, test } from 'vitest';
import { looksLikeMarkdown } from './looksLikeMarkdown';

test.each([
  ['Hola, ¿qué tal? 3 * 4 = 12', false],
  ['# Título', true],
  ['#etiqueta', false],
  ['un **día** bueno', true],
  ['2 ** 3 ** 4', false],
  ['un __día__ bueno', true],
  ['mi__variable__x', false],
  ['- uno', true],
  ['- uno\n* dos', true],
  ['-5 grados', false],
  ['1. uno\n2. dos', true],
  ['Nació en 1980. Después', false],
  ['> cita', true],
  ['```\nx\n```', true],
  ['| a | b |\n|---|:--|\n| 1 | 2 |', true],
  ['a | b\n---|--\n1 | 2', false],
  ['-\n\nuno', false],
])('%j', (text, found) => expect(looksLikeMarkdown(text)).toBe(found));
