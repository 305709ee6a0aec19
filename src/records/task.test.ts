import { expect, test } from 'vitest';
import {
  type EstadoLocal,
  estadoDeTarea,
  fechaDeUrgencia,
  isTaskUrgent,
  URGENCIAS,
  urgenciaDeFecha,
} from './task';

const today = '2028-02-27';

test.each([
  ['2028-02-26', 'vencidas'],
  ['1999-12-31', 'vencidas'],
  ['2028-02-27', 'hoy'],
  ['2028-02-28', 'manana'],
  ['2028-02-29', 'esta_semana'],
  ['2028-03-05', 'esta_semana'],
  ['2028-03-06', 'proxima_semana'],
  ['2028-03-12', 'proxima_semana'],
  ['2028-03-13', 'sin_fecha'],
  ['2028-02-30', 'sin_fecha'],
  ['2028-02-27T10:00:00Z', 'sin_fecha'],
  ['pronto', 'sin_fecha'],
  ['', null],
  [null, null],
])('a task due on %s is %s', (date, urgency) => {
  expect(urgenciaDeFecha(date, today)).toBe(urgency);
});

test('the date of an urgency has that urgency', () => {
  for (const urgency of URGENCIAS) {
    expect(urgenciaDeFecha(fechaDeUrgencia(urgency, today), today) ?? 'sin_fecha').toBe(urgency);
  }
});

test.each<[string, Parameters<typeof estadoDeTarea>[0], EstadoLocal, string]>([
  ['set aside, but started here', { id: 1, status: 'pending', backlog: true }, { 1: 'wip' }, 'wip'],
  ['set aside', { id: 1, status: 'pending', backlog: true }, { 2: 'wip' }, 'backlog'],
  ['set aside, and closed since', { id: 1, status: 'completed', backlog: true }, {}, 'done'],
  ['set aside, and in progress', { id: 1, status: 'wip', backlog: true }, {}, 'wip'],
  ['cancelled here', { id: '1', status: 'wip' }, { 1: 'banned' }, 'cancelled'],
  ['out of the done list', { id: 1, status: 'pending', hecha: true }, {}, 'done'],
  ['out of the done list, cancelled', { id: 1, status: 'cancelled', hecha: true }, {}, 'cancelled'],
  ['new', { id: 1 }, {}, 'pending'],
  ['missing', null, {}, 'pending'],
])('a task %s', (_, task, estadoLocal, estado) => {
  expect(estadoDeTarea(task, estadoLocal)).toBe(estado);
});

test.each<[string, Parameters<typeof isTaskUrgent>[0], boolean]>([
  ['due today', { due_date: today }, true],
  ['due in two days', { dueDate: '2028-02-29T09:00:00Z' }, true],
  ['due in three days', { due_date: '2028-03-01' }, false],
  ['overdue', { due_date: '2028-02-26' }, false],
  ['that says so', { title: 'Llamar a Ana MAÑANA.' }, true],
  ['that says so without the tilde', { text: 'pasado manana viene' }, true],
  ['with the letters inside a word', { title: 'Ahoy, mañanero' }, false],
  ['due today that somebody calmed', { due_date: today, urgentOverride: false }, false],
  ['without a date that somebody pressed', { urgentOverride: true }, true],
  ['that is done', { due_date: today, urgentOverride: true, status: 'completed' }, false],
])('a task %s', (_, task, urgent) => {
  expect(isTaskUrgent(task, today)).toBe(urgent);
});
