import { describe, expect, it } from 'vitest';
import { eventosDeNavegacion } from './events';
import {
  type EstadoDeNavegacion,
  escribirNavegacion,
  estadoDeNavegacion,
  leerNavegacion,
  mismaNavegacion,
} from './state';

const en = (
  seccion: EstadoDeNavegacion['seccion'],
  resto: Partial<EstadoDeNavegacion> = {},
): EstadoDeNavegacion => ({ seccion, sub: null, item: null, ...resto });
const recap = en('transcriber', { item: { tipo: 'recap', valor: '12' } });

it.each([
  ['', en('dailynotes')],
  ['?tab=nowhere', en('dailynotes')],
  ['?tab=tasks&sub=digest', en('tasks')],
  ['?tab=docs&recap=12', recap],
  ['?doc=3&recap=12', recap],
  ['?recap=&doc=3', en('docs', { item: { tipo: 'doc', valor: '3' } })],
  ['?tab=status&sub=yo&entidad=Ana', en('status', { sub: 'yo' })],
  ['?tab=status&sub=other', en('status')],
  ['?tab=%E0%A4%A', en('dailynotes')],
])('%s is read as a state', (query, expected) => {
  expect(leerNavegacion(query)).toEqual(expected);
});

it.each([
  ['?tab=tasks&theme=x&date=2027-01-02', en('dailynotes'), '?theme=x'],
  ['?tab=tasks', en('dailynotes'), ''],
  ['?a=1&doc=3&b=2', recap, '?a=1&b=2&tab=transcriber&recap=12'],
  ['', en('status', { sub: 'grafo' }), '?tab=status&sub=grafo'],
])('%s becomes the address of another state', (query, state, expected) => {
  expect(escribirNavegacion(state, query)).toBe(expected);
});

it('shows the item of its own section only, and none in the views that have none', () => {
  const abiertos = { recap: 12, entidad: 'Ana' };
  expect(estadoDeNavegacion('transcriber', 'atlas', 'atlas', abiertos)).toEqual(recap);
  expect(estadoDeNavegacion('tasks', 'atlas', 'atlas', abiertos)).toEqual(en('tasks'));
  const status = (sub: 'atlas' | 'momentum', vista: 'atlas' | 'yo' | 'grafo') =>
    estadoDeNavegacion('status', sub, vista, abiertos);
  const ana = { tipo: 'entidad', valor: 'Ana' };
  expect(status('atlas', 'atlas')).toEqual(en('status', { item: ana as never }));
  expect(status('atlas', 'grafo')).toEqual(en('status', { sub: 'grafo', item: ana as never }));
  expect(status('atlas', 'yo')).toEqual(en('status', { sub: 'yo' }));
  expect(status('momentum', 'grafo')).toEqual(en('status', { sub: 'digest' }));
});

it('takes a name for the same in capitals, and nothing else', () => {
  const entidad = (valor: string) => en('status', { item: { tipo: 'entidad', valor } });
  const clip = (valor: string) => en('clips', { item: { tipo: 'clip', valor } });
  expect(mismaNavegacion(entidad('Ana'), entidad('ana'))).toBe(true);
  expect(mismaNavegacion(clip('A'), clip('a'))).toBe(false);
  expect(mismaNavegacion(en('status'), en('status', { sub: 'yo' }))).toBe(false);
  expect(mismaNavegacion(en('tasks'), null)).toBe(false);
});

describe('the events that lead to', () => {
  it.each([
    ['?tab=tasks', [['qv:ir-a-seccion', { seccion: 'tasks' }]]],
    [
      '?tab=transcriber',
      [
        ['qv:ir-a-seccion', { seccion: 'transcriber' }],
        ['qv:nav-cerrar-item', { tipo: 'recap' }],
      ],
    ],
    [
      '?recap=12',
      [
        ['qv:ir-a-seccion', { seccion: 'transcriber' }],
        ['qv:chat-open-recap', { id: 12 }],
      ],
    ],
    [
      '?tab=status',
      [
        ['qv:ir-a-seccion', { seccion: 'status', sub: 'atlas' }],
        ['qv:nav-cerrar-item', { tipo: 'entidad' }],
      ],
    ],
    [
      '?entidad=007',
      [
        ['qv:ir-a-seccion', { seccion: 'status' }],
        ['qv:abrir-en-atlas', { nombre: '007' }],
      ],
    ],
    [
      '?clip=ab-1',
      [
        ['qv:ir-a-seccion', { seccion: 'clips' }],
        ['qv:open-clip', { id: 'ab-1' }],
      ],
    ],
  ])('%s', (query, expected) => {
    expect(eventosDeNavegacion(leerNavegacion(query))).toEqual(expected);
  });
});
