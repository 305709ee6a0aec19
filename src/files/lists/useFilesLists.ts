/*
 * Reads six lists of a workspace and joins them into one array of items tagged by type. The lists
 * load independently, so the items grow as each arrives, and the combined flags tell whether any
 * is still being read or has failed. A change to a document invalidates all six, since the others
 * may hold rows that lay in it. Shared documents are left out of both the folders and the items.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { onDataChanged } from '../../backend/dataChanged';
import {
  ARTIFACTS,
  CANVASES,
  CLIPS,
  DOCUMENTS,
  FILES,
  rowsKey,
  useRows,
} from '../../backend/lists';
import { RECAPS } from '../../items/changes';
import type { FilesItem } from '../items/items';

/** Everything that the workspace holds. Each list is read by itself, and shows once it is there. */
export function useFilesLists(workspaceId: string) {
  const documents = useRows(DOCUMENTS, workspaceId);
  const canvases = useRows(CANVASES, workspaceId);
  const recaps = useRows(RECAPS, workspaceId);
  const artifacts = useRows(ARTIFACTS, workspaceId);
  const clips = useRows(CLIPS, workspaceId);
  const files = useRows(FILES, workspaceId);
  // The order decides which failure is shown when several lists fail: documents come first.
  const all = [documents, canvases, recaps, artifacts, clips, files];

  const client = useQueryClient();
  useEffect(() => {
    // Whatever lay in a document that is gone is gone with it, or loose.
    const readAll = () => {
      // The keys must be built from the same lists and workspace as the reads above, or the
      // invalidation would miss them.
      for (const list of [DOCUMENTS, CANVASES, RECAPS, ARTIFACTS, CLIPS, FILES]) {
        void client.invalidateQueries({ queryKey: rowsKey(list, workspaceId) });
      }
    };
    // What this returns goes to React as the cleanup, so another workspace doesn't leave the old
    // subscription behind.
    return onDataChanged(['document'], readAll, { workspaceId });
  }, [client, workspaceId]);

  // What others share lies in their workspaces.
  const folders = useMemo(() => documents.rows.filter(({ shared }) => !shared), [documents.rows]);
  // Rebuilt only when the rows of some list change, which keeps the memos that depend on it from
  // running at each render.
  const items = useMemo(
    (): FilesItem[] => [
      ...folders.map((record) => ({ type: 'document' as const, record })),
      ...canvases.rows.map((record) => ({ type: 'canvas' as const, record })),
      ...recaps.rows.map((record) => ({ type: 'recap' as const, record })),
      ...artifacts.rows.map((record) => ({ type: 'artifact' as const, record })),
      ...clips.rows.map((record) => ({ type: 'clip' as const, record })),
      ...files.rows.map((record) => ({ type: 'file' as const, record })),
    ],
    [folders, canvases.rows, recaps.rows, artifacts.rows, clips.rows, files.rows],
  );
  return {
    folders,
    items,
    stored: files.rows,
    readFiles: files.refetch,
    isReading: all.some(({ estado }) => estado === 'cargando'),
    folderState: documents.estado,
    areFoldersRead: documents.estado === 'vacio' || documents.estado === 'listo',
    /** The first list that couldn't be read. */
    failed: all.find(({ isError }) => isError) ?? null,
    // Only the lists that failed are read again; those that arrived stay as they are.
    recargar: () => all.filter(({ isError }) => isError).map(({ refetch }) => refetch()),
  };
}

export type FilesLists = ReturnType<typeof useFilesLists>;
