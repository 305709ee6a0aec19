// @vitest-environment jsdom
import { act } from 'react';
import { expect, test } from 'vitest';
import { render } from '../ui/testing';
import { agruparPor, espacioPorDefecto, pestaniaElegida, usePaginaDeLista } from './lists';

test.each([
  [[0, 0], undefined, 'a'],
  [[0, 2], undefined, 'b'],
  [[1, 2], 'b', 'b'],
  [[0, 2], 'gone', 'b'],
])('of tabs with %j things and %s chosen, %s is open', ([a, b], chosen, open) => {
  const tabs = [
    { id: 'a', n: a },
    { id: 'b', n: b },
  ];
  expect(pestaniaElegida(tabs, chosen)).toBe(open);
});

let page: ReturnType<typeof usePaginaDeLista<number>>;
function List({ of = 'ana' }) {
  page = usePaginaDeLista(Array.from({ length: 95 }, Number), of);
  return null;
}

test('a long list shows a step more each time, and starts anew for another one', () => {
  const seen = () => [page.visibles.length, page.ocultos];
  const { show } = render(<List />);
  expect(seen()).toEqual([40, 55]);
  act(() => page.mostrarMas?.());
  expect(seen()).toEqual([80, 15]);
  act(() => page.mostrarMas?.());
  expect([...seen(), page.mostrarMas]).toEqual([95, 0, undefined]);
  show(<List of="bruno" />);
  expect(seen()).toEqual([40, 55]);
});

test('things without a key form a group too', () => {
  const groups = agruparPor(['b1', 'a1', '', 'b2'], (item) => item[0]);
  expect(groups.map(({ clave, items }) => [clave, items.length])).toEqual([
    ['b', 2],
    ['a', 1],
    ['', 1],
  ]);
});

test('things go to the open workspace while it is there', () => {
  localStorage.setItem('selectedWorkspaceId', 'b');
  expect(espacioPorDefecto([{ id: 'a' }, { id: 'b' }])).toBe('b');
  expect(espacioPorDefecto([{ id: 'a' }])).toBe('a');
  expect(espacioPorDefecto([])).toBe('');
});
