import { expect, test } from 'vitest';
import { motivoDeZona } from './blocks';
import { bordeDeTarea } from './candidates';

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
