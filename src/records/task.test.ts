import { expect, test } from 'vitest';
import { estadoDeTarea, fechaDeUrgencia, URGENCIAS, urgenciaDeFecha } from './task';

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

test.each<[string, Parameters<typeof estadoDeTarea>[0], string]>([
  ['set aside', { status: 'pending', backlog: true }, 'backlog'],
  ['set aside, and closed since', { status: 'completed', backlog: true }, 'done'],
  ['set aside, and in progress', { status: 'wip', backlog: true }, 'wip'],
  ['out of the done list', { status: 'pending', hecha: true }, 'done'],
  ['out of the done list, cancelled', { status: 'cancelled', hecha: true }, 'cancelled'],
  ['new', {}, 'pending'],
  ['missing', null, 'pending'],
])('a task %s', (_, task, estado) => {
  expect(estadoDeTarea(task)).toBe(estado);
});
