import { QueryClient } from '@tanstack/react-query';
import { expect, test } from 'vitest';
import type { Canvas } from '../../records/canvas';
import type { Document, DocumentFile } from '../../records/document';
import { eventBus } from '../events';
import { rowsKey } from './rows';
import { CANVASES, DOCUMENTS, FILES, seedLists } from './workspaceLists';

test('files that come late are listed, and nothing undoes what changed meanwhile', () => {
  const client = new QueryClient();
  const rowsOf = (list: { name: string }) => client.getQueryData(rowsKey(list, 'w'));
  const data = {
    workspaceId: 'w',
    incompleto: false,
    readAt: 1,
    documents: [{ id: 1 } as Document],
  };
  seedLists(client, data);
  expect(rowsOf(DOCUMENTS)).toEqual({ rows: data.documents });
  expect(rowsOf(FILES)).toBeUndefined();

  client.setQueryData(rowsKey(DOCUMENTS, 'w'), { rows: [] });
  const files = [{ id: 7 } as DocumentFile];
  seedLists(client, { ...data, files });
  expect(rowsOf(DOCUMENTS)).toEqual({ rows: [] });
  expect(rowsOf(FILES)).toEqual({ rows: files });

  const canvases = [{ id: 3 } as Canvas];
  eventBus.emit('workspace:canvases:changed', { workspaceId: 'w', filas: [4] });
  seedLists(client, { ...data, canvases });
  expect(rowsOf(CANVASES)).toBeUndefined();
  seedLists(client, { ...data, canvases, readAt: Date.now() + 1 });
  expect(rowsOf(CANVASES)).toEqual({ rows: canvases });
});
