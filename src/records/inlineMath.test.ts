import { expect, test } from 'vitest';
import { INLINE_MATH_PATTERN } from './inlineMath';

test.each([
  ['Sea $x$ y $a^2 + b$.', ['x', 'a^2 + b']],
  ['($\\alpha$)', ['\\alpha']],
  ['Cuesta $5 o $10', []],
  ['Son US$5 y US$ 6$', []],
  ['a$x$ 1$x$', []],
  ['$ x$ y $x $', []],
  ['\\$x$ y $x\\$', []],
  ['$$x$$', []],
  ['$x$5', []],
  ['$x\ny$', []],
])('%j', (text, formulas) => {
  expect([...text.matchAll(INLINE_MATH_PATTERN)].map(([, code]) => code)).toEqual(formulas);
});
