/*
 * Checks which references make a ghost task count as naming the entity, and that a done one comes
 * out completed.
 */
import { expect, test } from 'vitest';
import type { GhostTask, RelatedEntities } from '../../records/task';
import { provisionalTasksOfEntity } from './provisionalTasks';

const about = (related_entities: RelatedEntities, ghostDone = false) =>
  ({ id: 'ghost-1', title: 'Pintar', ghostDone, related_entities }) as GhostTask;

// In order: case and spaces don't matter, an equal id outweighs another name, `clients` isn't
// searched, and a similar name isn't enough.
test.each<[related: RelatedEntities, isNamed: boolean]>([
  [{ projects: ['  PORTAL '] }, true],
  [{ people: [{ id: 7, name: 'Otro nombre' }] }, true],
  [{ clients: ['Portal'] }, false],
  [{ projects: [{ id: 8, name: 'Portada' }] }, false],
])('%j', (related, isNamed) => {
  const portal = { id: '7', canonical_name: 'Portal' };
  const found = provisionalTasksOfEntity([about(related, true)], portal);
  expect(found.map(({ status }) => status)).toEqual(isNamed ? ['completed'] : []);
});
