import { expect, test } from 'vitest';
import type { RelatedEntities } from '../../records/task';
import { conEntidad } from './entities';

const web = { id: 1, name: 'Web' };
const portal = { id: 2, name: 'Portal' };

test.each<[string, RelatedEntities | undefined, RelatedEntities | null]>([
  ['is the first', undefined, { projects: [portal] }],
  ['joins the others', { projects: [web] }, { projects: [web, portal] }],
  ['changes nothing where it was there', { projects: [{ ...portal, id: '2' }] }, null],
])('what is dropped on an event %s', (_, before, after) => {
  expect(conEntidad(before, { id: 2, tipo: 'proyecto', nombre: 'Portal' })).toEqual(after);
});
