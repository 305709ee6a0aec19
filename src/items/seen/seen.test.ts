import { expect, test } from 'vitest';
import type { ArbolVisto } from '../../records/sharing';
import type { TipoDeItem } from '../folder/destinations';
import { quienesVen } from './seen';

const tree = (id: number, seen: Partial<ArbolVisto>): ArbolVisto => ({
  id,
  name: `D${id}`,
  quienes: [],
  quienes_sin_arbol: [],
  es_publico: false,
  ...seen,
});
const trees = [
  tree(1, { quienes: ['bruno@x'] }),
  tree(2, { quienes: ['bruno@x', 'Obra'], quienes_sin_arbol: ['zoe@x'], es_publico: true }),
  tree(9, { quienes: ['nadie@x'] }),
];
const path = (...ids: number[]) => ids.map((id) => ({ id, workspace_id: 'w' }));
const LINK = 'cualquiera con el enlace de «D2»';

test.each<[TipoDeItem, number[], string[]]>([
  ['document', [], []],
  ['document', [1, 2, 3], ['bruno@x', LINK, 'Obra']],
  ['recap', [1, 2, 3], ['bruno@x', 'Obra']],
  // Files stand with the document itself, for whoever has that alone.
  ['file', [1, 2], ['bruno@x', 'Obra', 'zoe@x']],
  ['file', [1, 2, 3], ['bruno@x', 'Obra']],
])('who sees a %s in %j', (type, ids, expected) => {
  expect(quienesVen(trees, path(...ids), type)).toEqual(expected);
});
