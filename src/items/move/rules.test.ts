import { expect, test } from 'vitest';
import {
  aplicarMoverOSumar,
  decidirMoverOSumar,
  esElOrigen,
  frentesDelPanel,
  nombresDeProyectos,
  opcionesDeDestino,
} from './rules';

const projects = (...ids: number[]) => ids.map((id) => ({ id, nombre: `P${id}` }));
const to = (...ids: number[]) => ({ proyectos: projects(...ids) });
const names = (list: { nombre: string }[]) => list.map(({ nombre }) => nombre).join(' ');

test.each<[string, ReturnType<typeof decidirMoverOSumar>, string, string, string]>([
  [
    'out of one of two',
    decidirMoverOSumar(projects(1, 2), to(3), { desde: ['1'] }),
    ...(['mover sumar', 'P1', 'P3'] as const),
  ],
  [
    'to a workstream that it is partly in',
    decidirMoverOSumar(projects(1), to(1, 2)),
    ...(['sumar', '', 'P2'] as const),
  ],
  [
    'with a project that an outside tool keeps',
    decidirMoverOSumar([{ id: 1, nombre: 'P1', bloqueado: true }, ...projects(2)], to(3)),
    ...(['mover sumar', 'P2', 'P3'] as const),
  ],
  ['to where it is', decidirMoverOSumar(projects(3), to(3)), '', '', ''],
  [
    'to one of those that it is in',
    decidirMoverOSumar(projects(1, 3), to(3)),
    ...(['mover', 'P1', ''] as const),
  ],
  ['that was nowhere', decidirMoverOSumar([], to(3)), 'sumar', '', 'P3'],
])('an item %s', (_, { opciones, sacar, sumar }, options, leaves, joins) => {
  expect([opciones.join(' '), names(sacar), names(sumar)]).toEqual([options, leaves, joins]);
});

test('what it leaves goes and what it joins comes once', () => {
  const after = aplicarMoverOSumar(projects(1, 2), { sacar: [{ id: 1 }], sumar: projects(2, 3) });
  expect(names(after)).toBe('P2 P3');
});

test('a workstream stands for the one project that it is made of', () => {
  const frentes = frentesDelPanel({
    proyectos: [
      { id: 1, frente: { clave: 'w', nombre: 'W', origen: 'proyecto' } },
      {
        id: -1,
        frente: { nombre: 'Uno', miembros: [{ id: 2 }, { id: 3 }, { id: 9, tipo: 'person' }] },
      },
      { id: -2, frente: { nombre: 'Otro', miembros: [{ id: 3 }, { id: 2 }] } },
      { id: 4 },
    ],
  });
  const proyectos = [...projects(1, 2), { id: 3, nombre: 'Álamo' }];
  expect(opcionesDeDestino({ proyectos, frentes }).map(({ nombre }) => nombre)).toEqual([
    ...['W', 'Uno', 'Álamo', 'P2'],
  ]);
});

test('the destination that it comes from is told by all of its projects', () => {
  expect(esElOrigen(to(1), [1, 2])).toBe(true);
  expect(esElOrigen(to(1, 3), [1, 2])).toBe(false);
  expect(esElOrigen(to(1), null)).toBe(false);
});

test.each([
  [0, ''],
  [2, 'P1, P2'],
  [4, 'P1, P2 +2'],
])('%i projects are named "%s"', (count, text) => {
  expect(nombresDeProyectos(projects(1, 2, 3, 4).slice(0, count))).toBe(text);
});
