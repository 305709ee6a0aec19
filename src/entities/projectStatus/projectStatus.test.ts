import { expect, it } from 'vitest';
import { reasonsFor, stateOf } from './projectStatus';

const card = (month: number, week: number, creado = '2026-01-01') => ({
  id: 1,
  dedicacion_30d: month,
  dedicacion_7d: week,
  creado,
});

it.each([
  [card(120, 0), 'activo'],
  [card(45, 45), 'activo'],
  [card(119, 44), 'tibio'],
  [card(44, 44), 'quieto'],
  [card(0, 0, '2027-02-20'), 'nuevo'],
])('tells how much goes on in %j', (project, state) => {
  expect(stateOf(project, '2027-03-01')).toBe(state);
});

it('says why, and names the last movement only where there was one', () => {
  const desglose_30d = { reuniones: 60, diario: 10, renglones: 2, tareas: 0 };
  expect(reasonsFor({ ...card(70, 10), desglose_30d, dias_quieto: 0 }, 'tibio')).toEqual([
    '≈ 1 h 10 min en los últimos 30 días · ≈ 10 min esta semana',
    expect.stringContaining('Tibio'),
    'Sale de: reuniones 1 h · Diario 10 min (2 renglones)',
    'Último movimiento: hoy',
  ]);
  expect(reasonsFor({ ...card(0, 0), dias_quieto: null }, 'quieto')).toHaveLength(2);
});
