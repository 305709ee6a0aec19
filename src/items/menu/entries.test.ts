import { expect, test, vi } from 'vitest';
import type { AccionDeMenu } from '../../ui/kit';
import { itemMoverA } from './entries';

const workspaces = [{ id: 'a', name: 'Casa' }, { id: 'b' }];
const labels = (entry: AccionDeMenu | null) =>
  entry?.submenu?.map((each) => (each ? each.label : null)) ?? null;

test('the only way to move something stands one level up', () => {
  const alCarpeta = vi.fn();
  const alWorkspace = vi.fn();
  expect(itemMoverA({ workspaces, workspaceActual: 'a' })).toBeNull();
  expect(itemMoverA({ alCarpeta })).toMatchObject({ label: 'Mover a…', onClick: alCarpeta });
  const toOthers = itemMoverA({ workspaces, workspaceActual: 'a', alWorkspace });
  expect(labels(toOthers)).toEqual(['Workspace']);
  expect(labels(itemMoverA({ workspaces, alWorkspace, alCarpeta }))).toEqual([
    'Documento o carpeta…',
    'Otro workspace',
  ]);
});
