import { expect, test } from 'vitest';
import type { ScreenTask } from '../../records/task';
import { agruparPorEntidad, conColumnasFijas, type GrupoDeVista } from './entityGroups';

const ana = { id: 1, name: 'Ana' };
const beto = { id: 2, name: 'Beto' };
const caro = { id: 3, name: 'Caro' };
const task = (id: number, ...people: (typeof ana | string)[]): ScreenTask => ({
  id,
  title: `T${id}`,
  status: 'pending',
  related_entities: { people },
});
const drawn = (groups: GrupoDeVista[]) =>
  groups.map(({ name, tasks }) => `${name} ${tasks.map(({ id }) => id).join()}`);

const tasks = [task(1, ana, beto), task(2, beto, beto), task(3, caro), task(4), task(5, 'Ana')];

test('a task stands once in every group that it belongs to; those without one come last', () => {
  expect(drawn(agruparPorEntidad(tasks, 'persona', { favoritos: ['3'] }))).toEqual([
    ...['Caro 3', 'Ana 1', 'Beto 1,2', 'Sin asignar 4,5'],
  ]);
});

test('fixed columns show without tasks, and alone where the others are switched off', () => {
  const groups = agruparPorEntidad(tasks.slice(0, 2), 'persona');
  const fixed = ['3', '1', '9'];
  expect(drawn(conColumnasFijas(groups, [caro], { fixed, autoShow: true }))).toEqual([
    ...['Ana 1', 'Beto 1,2', 'Caro '],
  ]);
  expect(drawn(conColumnasFijas(groups, [caro], { fixed, autoShow: false }))).toEqual([
    ...['Caro ', 'Ana 1'],
  ]);
});
