import { useCallback, useEffect, useMemo, useRef } from 'react';
import { onDataChanged } from '../../backend/dataChanged';
import { ARTIFACTS, CLIPS, DOCUMENTS, useRows } from '../../backend/lists';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { DOC_CANVASES, DOC_MEETINGS, SHARED_CLIPS } from '../../items/changes';
import type { DocsLists } from '../contexts';
import { useRefSets } from './references';

const order = ({ order = 0 }: { order?: number }) => order;
const isFiled = (item: { parent_document_id: number | null }) => item.parent_document_id !== null;

export function useDocsLists(workspaceId: string, isActive: boolean): DocsLists {
  const documents = useRows(DOCUMENTS, workspaceId);
  const meetings = useRows(DOC_MEETINGS, workspaceId);
  const canvases = useRows(DOC_CANVASES, workspaceId);
  const clips = useRows(CLIPS, workspaceId);
  const sharedClips = useRows(SHARED_CLIPS, workspaceId);
  const artifacts = useRows(ARTIFACTS, workspaceId);
  const refSets = useRefSets(workspaceId);

  const { refetch } = documents;
  const { refetch: refetchMeetings } = meetings;
  const { refetch: refetchCanvases } = canvases;
  const recargar = useCallback(() => {
    for (const read of [refetch, refetchMeetings, refetchCanvases]) void read();
  }, [refetch, refetchMeetings, refetchCanvases]);
  useEffect(() => {
    const of = { workspaceId };
    const stops = [
      // Files are listed with the documents that they lie in.
      onDataChanged(['file'], () => void refetch(), of),
      // Whatever lay in a document that is gone is loose.
      onDataChanged(['document'], () => void refetchMeetings(), of),
      onDataChanged(['document'], () => void refetchCanvases(), of),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [refetch, refetchMeetings, refetchCanvases, workspaceId]);
  useWindowEvents({
    'qv:documents-updated': (about) => {
      if ((about?.workspaceId ?? workspaceId) === workspaceId) void refetch();
    },
    'qv:meeting-saved': () => void refetchMeetings(),
    'qv:meeting-created': () => void refetchMeetings(),
  });
  const wasActive = useRef(isActive);
  useEffect(() => {
    if (isActive && !wasActive.current) recargar();
    wasActive.current = isActive;
  }, [isActive, recargar]);

  const { isError, isPending } = documents;
  const rows = useMemo(
    () => documents.rows.toSorted((a, b) => order(a) - order(b)),
    [documents.rows],
  );
  const docMeetings = useMemo(() => meetings.rows.filter(isFiled), [meetings.rows]);
  const docCanvases = useMemo(() => canvases.rows.filter(isFiled), [canvases.rows]);
  const docClips = useMemo(
    () => [...clips.rows.filter(isFiled), ...sharedClips.rows],
    [clips.rows, sharedClips.rows],
  );
  // Also those that lie in none: their tabs are named by this list.
  const docArtifacts = artifacts.rows;
  const withoutRows = isError ? 'fallo' : isPending ? 'cargando' : 'vacio';
  const estado = rows.length > 0 ? 'listo' : withoutRows;
  return useMemo(
    () => ({
      documents: rows,
      docMeetings,
      docCanvases,
      docClips,
      docArtifacts,
      refSets,
      estado,
      recargar,
    }),
    [rows, docMeetings, docCanvases, docClips, docArtifacts, refSets, estado, recargar],
  );
}
