import { expect, test } from 'vitest';
import { armarAlcance, entidadesAlNacer } from './scope';

const task = (id: number, ...projects: number[]) => ({
  id,
  related_entities: { projects: projects.map((each) => ({ id: each })) },
});

test('a project holds what is about it, and what the panel counts in it', () => {
  const alcance = armarAlcance(
    { id: 1, nombre: 'Portal', tareas: [{ id: 10 }] },
    {
      proyectos: [{ id: 1 }, { id: 2, tareas: [{ id: 20 }] }],
      huerfanas: [{ id: 30 }, { id: 10 }],
    },
  );
  const passes = [task(10), task(11), task(12, 1), task(20, 1), task(30, 1)].filter(
    alcance.pasaTarea,
  );
  expect(passes.map(({ id }) => id)).toEqual([10, 12]);
  expect(alcance.alNacer).toEqual({ projects: [{ id: 1, name: 'Portal' }] });
});

test('a rule of groups asks for a whole group', () => {
  const [a, b, c] = [{ id: 1 }, { id: 2 }, { id: 3 }];
  const miembros = [a, b, c];
  const frente = { nombre: 'F', miembros, regla: { grupos: [[a, b], [c]] } };
  const { pasaEntidades } = armarAlcance({ id: -1, frente });
  expect([[1], [1, 2], [3]].map((ids) => pasaEntidades(ids))).toEqual([false, true, true]);
});

test('a watchlist of which all is gone lets nothing in', () => {
  const { pasaTarea, alNacer } = armarAlcance({ id: -3, frente: { nombre: 'F', miembros: [] } });
  expect([task(1), task(2, 5)].filter(pasaTarea)).toEqual([]);
  expect(alNacer).toEqual({});
});

test.each([
  ['Reunión con ACME', true],
  ['Reunión con Acme Norte', false],
  ['Acmeo', false],
  ['TI', false],
  ['Semanal de ventas', true],
  ['', false],
])('the event "%s" belongs to it: %s', (title, belongs) => {
  const frente = { nombre: 'TI', miembros: [{ id: 4, nombre: 'acme', tipo: 'organization' }] };
  const criterio_eventos = { nombres: ['acme', 'TI'], series: ['semanal de ventas'] };
  const panel = { catalogo: [{ id: 9, nombre: 'Acme Norte' }] };
  const alcance = armarAlcance({ id: 0, frente, criterio_eventos }, panel);
  expect(alcance.pasaEvento(title)).toBe(belongs);
});

test('a new task gets the links of its scope only where it has none of them', () => {
  const person = { id: 7, nombre: 'Ana', tipo: 'person' };
  const people = armarAlcance({ id: 0, frente: { nombre: 'F', miembros: [person] } });
  const portal = { projects: [{ id: 5, name: 'Portal' }] };
  expect(entidadesAlNacer(people, portal)).toEqual({
    ...portal,
    people: [{ id: 7, name: 'Ana' }],
  });
  const about = { people: [{ id: 7 }] };
  expect(entidadesAlNacer(people, about)).toBe(about);
  expect(entidadesAlNacer(null, portal)).toBe(portal);
});
