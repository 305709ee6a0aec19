import { expect, test } from 'vitest';
import { builtInFormat, formatNumber } from './numberFormat';

test.each<[number, string, string]>([
  [1234.5, 'General', '1234.5'],
  [0.1 + 0.2, 'General', '0.3'],
  [1234567890123, 'General', '1234567890123'],
  [0.256, '0%', '26%'],
  [-1234.5, '#,##0.00;(#,##0.00)', '(1,234.50)'],
  [1234.5, '#,##0.00\\ [$€-C0A]', '1,234.50 €'],
  [0, '0;-0;"nada"', 'nada'],
  [7, '000', '007'],
  [46_023.5, 'dd/mm/yyyy hh:mm', '01/01/2026 12:00'],
  [46_023, builtInFormat(14, 'es-AR'), '01/01/2026'],
  [46_023, builtInFormat(14, 'en-US'), 'Jan 1, 2026'],
  [46_023, 'd mmmm', '1 January'],
  [0.75, 'h:mm AM/PM', '6:00 PM'],
  [1.5, '[h]:mm:ss', '36:00:00'],
  [12, '[Red]0 "días"', '12 días'],
])('%d as %s', (value, code, shown) => {
  expect(formatNumber(value, code, 'en-US')).toBe(shown);
});
