import { expect, test } from 'vitest';
import { automaticName } from './recapName';

const ZONE = 'America/Argentina/Buenos_Aires';
const created_at = '2026-05-03T13:15:00Z';
test('a title stands alone where nobody knows when it was', () => {
  expect(automaticName({ name: '', date: 'ayer' }, '# Demo', ZONE)).toBe('Demo');
});

test('in English its month is a word', () => {
  const recap = { name: 'Jan 2, 2027 09:30', created_at, date: '' };
  expect(automaticName(recap, '# Demo', ZONE, 'en')).toBe('Demo @ May 3, 2026, 10:15');
});

test.each([
  ['', '# **Demo con cliente**\nx', /^Demo con cliente @ 03\/05\/2026,? 10:15$/],
  ['3/11/2025 10:15', 'Sin título\n', /^Sin título @ /],
  ['Planificación', '# Otro', null],
  ['2/1/2027 00:17 Ventas', '# Otro', null],
  [' ', '\n', null],
  ['', `# ${'palabra '.repeat(15)}`, /^(palabra ){10}palabra… @ /],
])('a recap called «%s» with the summary «%s»', (name, summary, expected) => {
  const found = automaticName({ name, created_at, date: '' }, summary, ZONE);
  if (expected) expect(found).toMatch(expected);
  else expect(found).toBeNull();
});
