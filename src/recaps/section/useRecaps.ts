import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { getActionItemCounts } from '../../backend/calls/actionItems';
import { applyEntitySuggestion, type EntitySuggestion } from '../../backend/calls/recaps';
import type { Token } from '../../backend/calls/request';
import { eventBus } from '../../backend/events';
import { changeRows, MEETINGS, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { RECAPS } from '../../items/changes';
import type { Meeting } from '../../records/meeting';
import type { CompartidoConmigo } from '../../records/sharing';
import { useListado } from '../../sharing';
import { dedupeSuggestions } from '../facets/facets';
import { SUGGESTIONS } from './recapsList';

/** Everything that the list of a workspace's recaps shows. Only the recaps themselves can fail it. */
export function useRecaps(workspaceId: string) {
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
  return { ...own, recaps, counts: counts ?? NONE, suggestions: offered };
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
  notes_preview: item.notes_preview ?? undefined,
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
