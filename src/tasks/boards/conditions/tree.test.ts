import { expect, it } from 'vitest';
import { esHoja, type NodoDeCondicion } from '../../../records/conditions';
import { type Lugar, mapearCondiciones, moverNodo } from './tree';

const leaf = (id: string): NodoDeCondicion => ({ id, tipo: 'person', clave: id });
const tree = {
  raiz: {
    id: 'root',
    op: 'all' as const,
    hijos: [leaf('a'), { id: 'g', op: 'any' as const, hijos: [leaf('b'), leaf('c')] }, leaf('d')],
  },
};
const drawn = (node: NodoDeCondicion): string =>
  esHoja(node) ? node.id : `${node.id}(${node.hijos.map(drawn).join(' ')})`;

it.each<[string, string, Lugar, string]>([
  ['a', 'd', 'despues', 'root(g(b c) d a)'],
  ['d', 'b', 'antes', 'root(a g(d b c))'],
  ['a', 'g', 'dentro', 'root(g(b c a) d)'],
  ['g', 'b', 'antes', 'root(a g(b c) d)'],
  ['g', 'g', 'dentro', 'root(a g(b c) d)'],
  ['a', 'gone', 'antes', 'root(a g(b c) d)'],
])('%s goes to %s, %s', (id, target, lugar, expected) => {
  expect(drawn(moverNodo(tree, id, target, lugar).raiz)).toBe(expected);
});

it('keeps a root whatever is taken away', () => {
  expect(mapearCondiciones(tree, () => null).raiz).toMatchObject({ op: 'all', hijos: [] });
  const fewer = mapearCondiciones(tree, (node) => (node.id === 'b' ? null : node));
  expect(drawn(fewer.raiz)).toBe('root(a g(c) d)');
});
