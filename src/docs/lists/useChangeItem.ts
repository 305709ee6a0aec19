import { useQueryClient } from '@tanstack/react-query';
import { useCallback } from 'react';
import { changeRows, DOCUMENTS } from '../../backend/lists';
import type { ItemRef } from '../items';
import type { ItemChange } from './changes';
import { DOC_CANVASES, DOC_MEETINGS } from './lists';

type Save = () => Promise<unknown>;

/** Changes an item in the list that holds it. Files stand in that of the documents. */
export function useChangeItem(workspaceId: string) {
  const client = useQueryClient();
  return useCallback(
    (type: ItemRef['type'], change: ItemChange, save: Save): Promise<unknown> => {
      const wanted = { ...change, save };
      if (type === 'canvas') return changeRows(client, DOC_CANVASES, workspaceId, wanted);
      if (type === 'recap') return changeRows(client, DOC_MEETINGS, workspaceId, wanted);
      return changeRows(client, DOCUMENTS, workspaceId, wanted);
    },
    [client, workspaceId],
  );
}
