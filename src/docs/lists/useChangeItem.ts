import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { ARTIFACTS, CLIPS, changeRows, DOCUMENTS, FILES } from '../../backend/lists';
import { enSuTurno } from '../../backend/turns';
import { type ItemRef, keyOf } from '../items';
import type { FileChange, ItemChange } from './changes';
import { DOC_CANVASES, DOC_MEETINGS } from './lists';

type Save = () => Promise<unknown>;

const inTurn = (item: ItemRef, save: Save, before?: Save) => () => {
  const go = () => enSuTurno(keyOf(item), save);
  return before ? before().then(go) : go();
};

/**
 * Changes an item in the list that holds it. What is done to one item is saved in that order; `before` may
 * itself save something of it, and so has to end before the turn begins.
 */
export function useChangeItem(workspaceId: string) {
  const client = useQueryClient();
  return useMemo(
    () => ({
      changeItem(item: ItemRef, change: ItemChange, save: Save, before?: Save): Promise<unknown> {
        const wanted = { ...change, save: inTurn(item, save, before) };
        switch (item.type) {
          case 'document':
            return changeRows(client, DOCUMENTS, workspaceId, wanted);
          case 'canvas':
            return changeRows(client, DOC_CANVASES, workspaceId, wanted);
          case 'recap':
            return changeRows(client, DOC_MEETINGS, workspaceId, wanted);
          case 'clip':
            return changeRows(client, CLIPS, workspaceId, wanted);
          case 'artifact':
            return changeRows(client, ARTIFACTS, workspaceId, wanted);
          // One that lies in no document, see below.
          case 'file':
            return changeRows(client, FILES, workspaceId, wanted);
        }
      },
      /** A file stands with the document that it lies in. */
      changeFile(id: ItemRef['id'], change: FileChange, save: Save) {
        const wanted = { ...change, save: inTurn({ type: 'file', id }, save) };
        return changeRows(client, DOCUMENTS, workspaceId, wanted);
      },
    }),
    [client, workspaceId],
  );
}
