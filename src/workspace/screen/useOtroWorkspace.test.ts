import { expect, it } from 'vitest';
import { pasoDelPedido } from './useOtroWorkspace';

const LIST = [{ id: 'A' }, { id: 'B' }];

it.each([
  ['here', 'A', 'qv:chat-open-recap', {}, LIST, 'despachar'],
  ['wherever the person is', null, 'qv:chat-open-recap', {}, [], 'despachar'],
  ['in another workspace', 'B', 'qv:chat-open-recap', {}, LIST, 'elegir'],
  ['before the list is known', 'B', 'qv:chat-open-recap', {}, [], 'esperar'],
  ['in one that isn’t listed', 'C', 'qv:chat-open-recap', {}, LIST, 'buscar'],
  ['a task of one that isn’t listed', 'C', 'qv:chat-open-task', {}, LIST, 'despachar'],
  ['the tasks of it', 'C', 'qv:ir-a-seccion', { seccion: 'tasks' }, LIST, 'despachar'],
  ['another section of it', 'C', 'qv:ir-a-seccion', { seccion: 'docs' }, LIST, 'buscar'],
])('%s', (_case, ws, evento, detail, list, expected) => {
  expect(pasoDelPedido({ ws, evento, detail }, list, 'A')).toBe(expected);
});
