import { expect, test } from 'vitest';
import type { ScreenTask } from '../../../records/task';
import { avanceDe, inicialesDe, primeras, urgenciasDe } from './summary';

const task = (id: number, fields: Partial<ScreenTask> = {}): ScreenTask => ({
  id,
  title: 'x',
  status: 'pending',
  ...fields,
});

test('closed tasks that the screen leaves out count as closed', () => {
  const open = [task(1), task(2), task(3)];
  expect(avanceDe(open, 1)).toEqual({ total: 4, cerradas: 1, pendientes: 3, porciento: 25 });
  expect(avanceDe([], 0).porciento).toBe(0);
});

test('only what nobody has begun presses', () => {
  const tasks = [
    ...[task(1, { urgency: 'hoy' }), task(2), task(3, { urgency: 'hoy', status: 'wip' })],
    task(4, { urgency: 'hoy', status: 'completed' }),
  ];
  expect(urgenciasDe(tasks)).toEqual({ hoy: 1, sin_fecha: 1 });
});

test('whom the tasks are about shows once, and how many more there are', () => {
  const people = ['Ana María Paz', 'Beto', 'Caro'].map((name, id) => ({ id, name }));
  const { visibles, resto } = primeras(
    [task(1, { related_entities: { people } }), task(2, { related_entities: { people } })],
    'persona',
    2,
  );
  expect(visibles.map(({ name }) => inicialesDe(name))).toEqual(['AM', 'B']);
  expect(resto).toBe(1);
});
