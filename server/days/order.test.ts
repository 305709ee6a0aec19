import { expect, test } from 'vitest';
import { leftOut } from './leftOut';
import { orderByRules, withLines } from './order';

const known = { people: ['Ana'], orgs: [], projects: ['Delta'] };
const note = { date: '2026-03-11', known, language: 'es' } as const;

test('every line stays as it is, under what it names', () => {
  const text = [
    'Llovió todo el día',
    '- ✅ Mandar el plan de delta',
    'Reunión con Ana',
    '- Quiere [el link](https://a.com/x)',
    '- Delta se demora',
    'Ana cumple años',
  ].join('\n');
  expect(orderByRules({ ...note, text })).toBe(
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

test('a note without any name is told by what happened, what was decided and what there is to do', () => {
  expect(orderByRules({ ...note, text: 'Uno\nDos' })).toBe('- Uno\n- Dos');
  const text = 'Llamar a la imprenta\nSe decidió pintar de azul\n- Con dos manos\nLlovió';
  expect(orderByRules({ ...note, text })).toBe(
    [
      '## Qué pasó\n- Llovió',
      '## Decisiones\n- Se decidió pintar de azul\n  - Con dos manos',
      '## Tareas\n- Llamar a la imprenta',
    ].join('\n\n'),
  );
});

test('protected lines come back word for word, whatever a model made of them', () => {
  const markdown = '## Hoy\n- ✅ Llamar a Ana\n- Pagar el alquiler ya';
  expect(withLines(markdown, ['✅ Llamar a Ana', 'Pagar el alquiler'], 'es')).toBe(
    `${markdown}\n\n## Tareas\n- Pagar el alquiler`,
  );
  expect(withLines(markdown, ['✅ Llamar a Ana'], 'es')).toBe(markdown);
});

test.each([
  ['- Llamar a Ana\n- Llamar a Eva', '- Llamar a Ana', ['Llamar a Eva']],
  [
    '- Mandar el informe de marzo a Ana\n- Mandar el informe de marzo a Eva',
    '- Mandar el informe de marzo a Ana',
    ['Mandar el informe de marzo a Eva'],
  ],
  ['- Son 12 cajas', '- Son 13 cajas', ['Son 12 cajas']],
  ['- El pedido no llega', '- El pedido llega', ['El pedido no llega']],
  ['- reunin con ana por el presupeusto', '## Reuniones\n- Reunión con Ana por el presupuesto', []],
  ['- Delta se demora', '## Delta\n- Se demora', []],
  ['- Ana quiere el plano y cumple años', '- Ana quiere el plano\n- Cumple años', []],
  ['- Comprar pan\n- Comprar leche', '- Comprar pan y leche', []],
  ['Obra:\n- Falta el techo', '## Obra\n- Falta el techo', []],
  ['- ✅ Pagar la luz\n- Llovió', "I'm sorry, but I can't help.", ['✅ Pagar la luz', 'Llovió']],
])('of %j the answer %j leaves out %j', (text, answer, missing) => {
  expect(leftOut(text, answer)).toEqual(missing);
});

test('of a note that a model has worded better, what it left out is all that comes back', () => {
  const text = [
    'Reunión con Ana y Beto por el proyecto Delta',
    '- ana dijo que el presupuesto no alcanza, hay que pedir mas plata',
    '- quedamos en mandar la propuesta el viernes',
    'Llamó Marta de la imprenta, los folletos salen 45000',
    '- comprar tinta',
    'beto se va de vacasiones la semana que viene',
    'Almuerzo con Eva, me contó que cambia de trabajo',
    'Revisar contrato de la oficina',
  ].join('\n');
  const answer = [
    '## Delta\n- Reunión con Ana y Beto.',
    '- Ana dijo que el presupuesto no alcanza; hay que pedir más plata.',
    '- Decisión: mandar la propuesta el viernes.',
    '## Imprenta\n- Llamó Marta: los folletos salen $45.000.',
    '## Personal\n- Beto se va de vacaciones la próxima semana.',
    '- Almuerzo con Eva: cambia de trabajo.',
  ].join('\n');
  expect(leftOut(text, answer)).toEqual(['comprar tinta', 'Revisar contrato de la oficina']);
});
