import { expect, test } from 'vitest';
import { orderByRules, withLines } from './order';

const known = { people: ['Ana'], orgs: [], projects: ['Delta'] };

test('every line stays as it is, under what it names', () => {
  const text = [
    'Llovió todo el día',
    '- ✅ Mandar el plan de delta',
    'Reunión con Ana',
    '- Quiere [el link](https://a.com/x)',
    '- Delta se demora',
    'Ana cumple años',
  ].join('\n');
  expect(orderByRules({ text, date: '2026-03-11', known })).toBe(
    [
      '## Delta',
      '- Llovió todo el día',
      '  - ✅ Mandar el plan de delta',
      '- Reunión con Ana',
      '  - Quiere [el link](https://a.com/x)',
      '  - Delta se demora',
      '',
      '## Ana',
      '- Ana cumple años',
    ].join('\n'),
  );
});

test('a note without any name keeps its lines', () => {
  const text = 'Uno\nDos';
  expect(orderByRules({ text, date: '2026-03-11', known })).toBe('- Uno\n- Dos');
});

test('protected lines come back word for word, whatever a model made of them', () => {
  const markdown = '## Hoy\n- ✅ Llamar a Ana\n- Pagar el alquiler ya';
  expect(withLines(markdown, ['✅ Llamar a Ana', 'Pagar el alquiler'])).toBe(
    `${markdown}\n\n## Tareas\n- Pagar el alquiler`,
  );
  expect(withLines(markdown, ['✅ Llamar a Ana'])).toBe(markdown);
});
