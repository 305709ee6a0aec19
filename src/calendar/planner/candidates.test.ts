import { expect, test } from 'vitest';
import type { ScreenTask } from '../../records/task';
import { motivoDeZona } from './blocks';
import { bordeDeTarea, tareasParaPlanificar } from './candidates';

test('a task under way stands out as that, even when it is urgent too', () => {
  const urgent = { urgent: true };
  expect(bordeDeTarea({ ...urgent, wip_since: '2027-01-02' }, false).borde).toBe('#f59e0b');
  expect(bordeDeTarea(urgent, true)).toEqual({ borde: '#ef4444', fondo: 'rgba(239,68,68,0.07)' });
  expect(bordeDeTarea({ title: 'Leer' }, false)).toEqual({ borde: 'transparent' });
});

test.each([
  ['pico', 'deep', null],
  ['jornada', 'deep', 'fuera de tu pico'],
  ['pico-fuera', 'deep', 'fuera de horario'],
  ['caida', 'deep', 'en la caída'],
  ['pico', 'shallow', 'te gasta el pico'],
  ['jornada', 'shallow', null],
  ['fuera', 'shallow', 'fuera de horario'],
] as const)('in the zone %s a %s task is %s', (zona, energy, motivo) => {
  expect(motivoDeZona(zona, energy)).toBe(motivo);
});

test('offers for a week what is open, free and due by its end', () => {
  const task = (id: number, due_date: string | null, more: Partial<ScreenTask> = {}) => ({
    id,
    title: String(id),
    status: 'pending' as const,
    due_date,
    ...more,
  });
  const tasks = [
    ...[task(1, '2027-03-12'), task(2, '2027-03-10'), task(2, null), task(3, '2027-03-01')],
    ...[task(4, '2027-03-15'), task(5, null), task(6, null, { urgency: 'hoy' })],
    ...[task(7, null, { status: 'completed' }), task(8, null, { read_only: true }), task(9, null)],
  ];
  const week = { agendadas: new Set(['9']), hoyISO: '2027-03-09', finSemanaISO: '2027-03-14' };
  const { vencidas, semana, sueltas } = tareasParaPlanificar(tasks, week);
  const ids = (list: ScreenTask[]) => list.map(({ id }) => id);
  expect([vencidas, semana, sueltas].map(ids)).toEqual([[3], [2, 1, 6], [5]]);
});
