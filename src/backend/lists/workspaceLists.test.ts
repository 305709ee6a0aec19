import { QueryClient } from '@tanstack/react-query';
import { expect, test } from 'vitest';
import type { Document, DocumentFile } from '../../records/document';
import { rowsKey } from './rows';
import { DOCUMENTS, FILES, seedLists } from './workspaceLists';

test('files that come late are listed, and undo nothing that changed in the other lists meanwhile', () => {
  const client = new QueryClient();
  const rowsOf = (list: { name: string }) => client.getQueryData(rowsKey(list, 'w'));
  const data = { workspaceId: 'w', incompleto: false, documents: [{ id: 1 } as Document] };
  seedLists(client, data);
  expect(rowsOf(DOCUMENTS)).toEqual({ rows: data.documents });
  expect(rowsOf(FILES)).toBeUndefined();

  client.setQueryData(rowsKey(DOCUMENTS, 'w'), { rows: [] });
  const files = [{ id: 7 } as DocumentFile];
  seedLists(client, { ...data, files });
  expect(rowsOf(DOCUMENTS)).toEqual({ rows: [] });
  expect(rowsOf(FILES)).toEqual({ rows: files });
});
