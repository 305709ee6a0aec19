import { expect, it } from 'vitest';
import { familiasDeProyectos } from './projectFamilies';

const families = (...pairs: [number, number][]) =>
  familiasDeProyectos(
    new Set(['1', '2', '3', '4']),
    pairs.map(([from_entity_id, to_entity_id]) => ({ from_entity_id, to_entity_id })),
  );

it('finds the project over others, however far up', () => {
  const { raizDe, profundidadDe, subproyectosDe } = families([3, 2], [2, 1], [4, 9]);
  expect(['1', '2', '3', '4'].map(raizDe)).toEqual(['1', '1', '1', '4']);
  expect(['1', '2', '3'].map(profundidadDe)).toEqual([0, 1, 2]);
  expect(subproyectosDe('1')).toEqual(['3', '2']);
});

it('takes the last of several parents, and ends where projects belong to each other', () => {
  expect(families([2, 1], [2, 3]).raizDe('2')).toBe('3');
  const around = families([1, 2], [2, 1], [3, 1]);
  expect(['1', '2', '3'].map(around.raizDe)).toEqual(['1', '2', '1']);
  expect(around.subproyectosDe('1')).toEqual(['3']);
});
