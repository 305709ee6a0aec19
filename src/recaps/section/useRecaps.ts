import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback, useEffect, useMemo } from 'react';
import { getActionItemCounts } from '../../backend/calls/actionItems';
import { applyEntitySuggestion, type EntitySuggestion } from '../../backend/calls/recaps';
import type { Token } from '../../backend/calls/request';
import { eventBus, type RowId } from '../../backend/events';
import { changeRows, MEETINGS, showSaved, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import type { Meeting } from '../../records/meeting';
import type { CompartidoConmigo } from '../../records/sharing';
import { useListado } from '../../sharing';
import { dedupeSuggestions } from '../facets/facets';
import type { RecapPatch } from '../record';
import { RECAPS, SUGGESTIONS } from './recapsList';

/** Everything that the list of a workspace's recaps shows. Only the recaps themselves can fail it. */
export function useRecaps(workspaceId: string) {
  const client = useQueryClient();
  const own = useRows(RECAPS, workspaceId);
  // The newest are known with the workspace: nobody waits for the rest of a long list.
  const { rows: newest } = useRows(MEETINGS, own.isPending ? workspaceId : null);
  const rows = own.isPending ? newest : own.rows;
  const { data: received } = useListado('conmigo');
  const counts = useBeside('counts', workspaceId, getActionItemCounts);
  const { rows: suggestions } = useRows(SUGGESTIONS, workspaceId);

  const recaps = useMemo(() => {
    const known = new Set(rows.map(({ id }) => id));
    const placedHere = (received ?? []).filter(
      (item) =>
        item.recurso === 'meeting' &&
        item.workspace_id === workspaceId &&
        !known.has(Number(item.recurso_id)),
    );
    return [...placedHere.map(asRecap), ...rows];
  }, [rows, received, workspaceId]);
  const offered = useMemo(
    () =>
      dedupeSuggestions(suggestions.filter(({ type }) => type !== 'person' && type !== 'category')),
    [suggestions],
  );
  /** What was saved of a recap shows in the list before it is read again. */
  const mostrar = useCallback(
    (id: RowId, { name, parent_document_id: folder }: RecapPatch) => {
      if (name === undefined && folder === undefined) return;
      const shown = {
        ...(name !== undefined && { name }),
        ...(folder !== undefined && { parent_document_id: folder }),
      };
      const apply = (rows: Meeting[]) =>
        rows.map((row) => (String(row.id) === String(id) ? { ...row, ...shown } : row));
      showSaved(client, RECAPS, workspaceId, { apply });
    },
    [client, workspaceId],
  );
  useWindowEvents({
    // Where the server then refuses, the list is read again.
    'qv:meeting-moved'({ id }) {
      const apply = (rows: Meeting[]) => rows.filter((row) => String(row.id) !== String(id));
      showSaved(client, RECAPS, workspaceId, { apply });
    },
  });
  return { ...own, recaps, counts: counts ?? NONE, suggestions: offered, mostrar };
}

const NONE = {};

/** Takes a name into the atlas, or has it never be suggested again. */
export function useAnswerSuggestion(workspaceId: string) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return ({ type, name }: EntitySuggestion, action: 'accept' | 'dismiss') =>
    changeRows(client, SUGGESTIONS, workspaceId, {
      apply: (rows) => rows.filter((each) => each.type !== type || each.name !== name),
      save: () => applyEntitySuggestion(workspaceId, { type, name, action }, getToken()),
      readsLater: true,
    }).catch((error) => console.error('applyEntitySuggestion:', error));
}

const asRecap = (item: CompartidoConmigo): Meeting => ({
  id: Number(item.recurso_id),
  workspace_id: item.origen_workspace_id,
  name: item.nombre,
  date: item.fecha,
  parent_document_id: null,
  shared: true,
  shared_permission: item.permission,
  entities: [],
  _light: true,
});

const besideKey = (name: string, workspaceId: string) => ['recaps', name, workspaceId];

/** What is told beside the list: nothing while it can't be read. It is read again when recaps change. */
function useBeside<Data>(
  name: string,
  workspaceId: string,
  read: (workspaceId: string, token: Token) => Promise<Data>,
): Data | undefined {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const queryKey = besideKey(name, workspaceId);
  const { data } = useQuery({ queryKey, queryFn: () => read(workspaceId, getToken()) });
  useEffect(
    () =>
      eventBus.on('workspace:meetings:changed', (told) => {
        if (told.workspaceId && told.workspaceId !== workspaceId) return;
        void client.invalidateQueries({ queryKey: besideKey(name, workspaceId) });
      }),
    [client, name, workspaceId],
  );
  return data;
}
