// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { localEntitiesOf } from './localEntities';
import { keepNames, readNames } from './storedNames';

test('the names of each day are there the next time, and a spoilt list is none', () => {
  const names = new Map([
    ['2026-03-11', localEntitiesOf({ people: ['Tomás', 'Ana'], projects: ['Delta'] })],
    ['2026-03-10', localEntitiesOf({ organizations: ['Acme'] })],
  ]);
  keepNames('w', names);
  expect(readNames('w')).toEqual(names);
  expect(readNames('other')).toEqual(new Map());
  localStorage.setItem('kb_entities_local_v2_w', '[3, {"date": "2026-03-11"}]');
  expect(readNames('w')).toEqual(new Map());
});
