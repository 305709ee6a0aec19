import { useEffect, useMemo } from 'react';
import type { RowId } from '../../backend/events';
import { CANVASES, DOCUMENTS, type List, MEETINGS, useRows } from '../../backend/lists';
import { setRefRegistry } from './refRegistry';

/** Has the references of every text follow what the workspace's items are called now, and which are gone. */
export function useWorkspaceReferences(workspaceId: string | null) {
  const [docIds, docNames] = useKnown(DOCUMENTS, workspaceId);
  const [canvasIds, canvasNames] = useKnown(CANVASES, workspaceId);
  const [recapIds, recapNames] = useKnown(MEETINGS, workspaceId);
  useEffect(() => setRefRegistry({ workspaceId }), [workspaceId]);
  useEffect(() => setRefRegistry({ docIds, docNames }), [docIds, docNames]);
  useEffect(() => setRefRegistry({ canvasIds, canvasNames }), [canvasIds, canvasNames]);
  useEffect(() => setRefRegistry({ recapIds, recapNames }), [recapIds, recapNames]);
}

function useKnown<Row extends { id: RowId; name?: string }>(
  list: List<Row>,
  workspaceId: string | null,
) {
  const { rows } = useRows(list, workspaceId);
  return useMemo(() => {
    const names = new Map(rows.map(({ id, name = '' }) => [String(id), name]));
    // Of a list that was cut off, nothing says that an item is gone.
    const ids = new Set(rows.length < (list.most ?? Number.POSITIVE_INFINITY) ? names.keys() : []);
    return [ids, names] as const;
  }, [rows, list]);
}
