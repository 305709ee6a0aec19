/**
 * A formula between two dollar signs, as "$x^2$"; its code is what is captured. Amounts of money, also two
 * in one sentence, are none.
 */
export const INLINE_MATH_PATTERN =
  /(?<![\p{L}\p{N}\\$])\$(?=[^\s$])([^$\r\n]*?[^\s$\\])\$(?![\d$])/gu;
