import { expect, it } from 'vitest';
import { canReorder, type LooseEntry, looseItemDragRecord } from './entries';

const entry = (tipo: LooseEntry['tipo'], id: number, desde?: string): LooseEntry => ({
  tipo,
  desde,
  item: { id, workspace_id: 'w', titulo: 'Regar' },
});

it.each([
  ['nothing', null, false],
  ['another task', entry('tarea', 2), true],
  ['itself', entry('tarea', 1), false],
  ['a proposal with the same id', entry('accionable', 1), false],
  ['a task that leaves a card of the board', entry('tarea', 2, 'portal'), false],
])('a task takes %s beside it: %s', (_, dragged, takes) => {
  expect(canReorder(dragged, entry('tarea', 1))).toBe(takes);
});

it('a dragged task brings the projects that it is in', () => {
  const related_entities = { projects: [{ id: 7, name: 'Portal' }] };
  const { item } = entry('tarea', 1);
  const concept = looseItemDragRecord({ tipo: 'tarea', item: { ...item, related_entities } }, 3);
  expect(concept).toMatchObject({
    tipo: 'tarea',
    id: 1,
    desde: '3',
    relacionadas: related_entities,
    actuales: [{ id: 7, nombre: 'Portal' }],
  });
});
