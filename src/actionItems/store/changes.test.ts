import { describe, expect, it } from 'vitest';
import type { ActionItem, EntityReference } from '../../records/actionItem';
import { withMain, withProjects } from './changes';

const ref = (id: number): EntityReference => ({ id, canonical_name: `E${id}`, type: 'project' });
const item = (project: number | null, ...extras: number[]) =>
  ({ project: project && ref(project), projects_extra: extras.map(ref) }) as ActionItem;
const ids = ({ project, projects_extra }: ActionItem) => [
  project?.id ?? null,
  ...projects_extra.map(({ id }) => id),
];

describe('the main project of an item', () => {
  it.each([
    ['comes before the others', item(1, 2), 3, [3, 2]],
    ['is no longer one of the others', item(1, 2, 3), 3, [3, 2]],
    ['is the next one where it was taken off', item(1, 2, 3), null, [2, 3]],
    ['may be nobody', item(1), null, [null]],
  ])('%s', (_, before, chosen, after) => {
    const entity = chosen && { id: String(chosen), canonical_name: `E${chosen}` };
    expect(ids(withMain(before, 'project', entity || null))).toEqual(after);
  });
});

it.each([
  ['out of the main one', item(1, 2), [1], [], [2]],
  ['from one to another', item(1), [1], [3], [3]],
  ['into one more', item(1), [], [3, 1], [1, 3]],
  ['out of all', item(1, 2), [1, 2], [], [null]],
])('moves an item %s', (_, before, sacar, sumar, after) => {
  const projects = (list: number[]) => list.map((id) => ({ id, nombre: `E${id}` }));
  const change = { sacar: projects(sacar), sumar: projects(sumar) };
  expect(ids(withProjects(before, change))).toEqual(after);
});
