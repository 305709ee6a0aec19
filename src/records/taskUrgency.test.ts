import { expect, test } from 'vitest';
import { type ConUrgencia, isTaskUrgent, senalDeUrgencia } from './taskUrgency';

const today = '2028-02-27';

test.each<[string, ConUrgencia, boolean]>([
  ['due today', { due_date: today }, true],
  ['due in two days', { due_date: '2028-02-29T09:00:00Z' }, true],
  ['due in three days', { due_date: '2028-03-01' }, false],
  ['overdue', { due_date: '2028-02-26' }, false],
  ['that says so', { title: 'Llamar a Ana MAÑANA.' }, true],
  ['that says so without the tilde', { text: 'pasado manana viene' }, true],
  ['with the letters inside a word', { title: 'Ahoy, mañanero' }, false],
  ['with the word in an address', { title: 'Leer https://diario.example/hoy/tapa' }, false],
  ['due today that somebody calmed', { due_date: today, urgent: false }, false],
  ['without a date that somebody pressed', { urgent: true }, true],
  ['that is done', { due_date: today, urgent: true, status: 'completed' }, false],
])('a task %s', (_, task, urgent) => {
  expect(isTaskUrgent(task, today)).toBe(urgent);
});

test('a date that has passed is told even where the words press', () => {
  const late = { due_date: '2028-02-20' };
  expect(senalDeUrgencia(late, today)).toEqual({ kind: 'late', atraso: 7 });
  expect(senalDeUrgencia({ ...late, title: 'Para hoy' }, today)).toEqual({
    kind: 'urgent',
    palabra: 'hoy',
    atraso: 7,
  });
});
