import { expect, it } from 'vitest';
import { pasoDelPedido } from './useOtroWorkspace';

const LIST = [{ id: 'A' }, { id: 'B' }];

it.each([
  ['here', 'A', LIST, 'despachar'],
  ['wherever the person is', null, [], 'despachar'],
  ['in another workspace', 'B', LIST, 'elegir'],
  ['before the list is known', 'B', [], 'esperar'],
  ['in one that isn’t listed', 'C', LIST, 'buscar'],
])('%s', (_case, ws, list, expected) => {
  const pedido = { ws, evento: 'qv:chat-open-recap', detail: {} };
  expect(pasoDelPedido(pedido, list, 'A')).toBe(expected);
});
