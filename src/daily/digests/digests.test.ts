import { expect, test } from 'vitest';
import { digestRange, nombresDeDigest, tipoDeDigest } from './periods';
import { digestToMarkdown, markdownToPlainText, trozosDe } from './texto';

test.each([
  ['daily', '2026-03-01'],
  ['weekly', '2026-02-23'],
  ['monthly', '2026-01-31'],
])('a %s digest of the first of March begins on %s', (report_type, from) => {
  expect(digestRange({ report_type, report_date: '2026-03-01' })).toEqual({
    from,
    to: '2026-03-01',
  });
});

test.each([
  [null, 'weekly', ''],
  ['custom', 'custom', 'CUST'],
  ['of another time', 'custom', 'OF A'],
])(
  'a digest of the kind %s covers no known days, and is found as %s',
  (report_type, found, corto) => {
    expect(digestRange({ report_type, report_date: '2026-03-01' })).toBeNull();
    expect(tipoDeDigest({ report_type })).toBe(found);
    expect(nombresDeDigest({ report_type }).corto).toBe(corto);
  },
);

test('as plain text, marks and places of the application leave their words', () => {
  const digest = '## Norte\n- M ✓ [Plan](tarea:7) con **Ana**\n- [Sitio](https://example.com)';
  expect(digestToMarkdown(digest)).toContain(
    'M ✓ Plan con **Ana**\n- [Sitio](https://example.com)',
  );
  expect(markdownToPlainText(digest)).toBe('Norte\n• M ✓ Plan con Ana\n• Sitio');
});

test('the figures of a digest go with its text', () => {
  const datos = [{ nombre: 'Norte', valor: 2 }];
  const bars = { tipo: 'barras' as const, titulo: 'Hecho', datos };
  expect(digestToMarkdown('Todo bien.', [bars, { tipo: 'kpis', datos }])).toBe(
    '- Norte: 2\n\nTodo bien.\n\n## Hecho\n- Norte: 2',
  );
});

test('dates and signs are told from the words around them', () => {
  expect(trozosDe('🔴 Plan → 09/03 (1/2/3/4)')).toEqual([
    { text: '🔴', marca: 'red' },
    { text: ' Plan ' },
    { text: '→', marca: 'arrow' },
    { text: ' ' },
    { text: '09/03', marca: 'date' },
    { text: ' (1/2/3/4)' },
  ]);
});
