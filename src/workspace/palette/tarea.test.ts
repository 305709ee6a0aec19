import { expect, it } from 'vitest';
import { fechaPospuesta } from './tarea';

it.each([
  [null, 1, '2026-03-10'],
  ['2026-03-20', 7, '2026-03-27'],
  ['2026-03-20T00:00:00Z', 1, '2026-03-21'],
  ['2026-02-01', 1, '2026-03-10'],
])('postpones a task due on %s by %i days', (dueDate, dias, fecha) => {
  expect(fechaPospuesta(dueDate, dias, '2026-03-09')).toBe(fecha);
});
