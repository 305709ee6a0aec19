import { expect, test } from 'vitest';
import type { Document } from '../../records/document';
import { folderRows } from './folderRows';

const folder = (id: number, name: string, parent: number | null = null) =>
  ({ id, name, parent_document_id: parent, workspace_id: 'w' }) satisfies Document;
const folders = [
  folder(1, 'Obra'),
  folder(2, 'ábaco', 1),
  folder(3, 'Planos', 1),
  folder(4, 'Cimientos', 3),
  folder(5, 'Anillo', 5),
  folder(6, 'Huérfano', 99),
];

test.each([
  [[], '', ['Anillo', 'Huérfano', '+Obra']],
  [[1], '', ['Anillo', 'Huérfano', '-Obra', ' ábaco', ' +Planos']],
  [[], 'cimi', ['-Obra', ' -Planos', '  Cimientos']],
  [[], 'nada', []],
])('with %j open and "%s" searched for', (open, search, shown) => {
  const rows = folderRows(folders, new Set(open), search).map(
    ({ folder: { name }, depth, isExpanded }) =>
      ' '.repeat(depth) + (isExpanded === null ? '' : isExpanded ? '-' : '+') + name,
  );
  expect(rows).toEqual(shown);
});
