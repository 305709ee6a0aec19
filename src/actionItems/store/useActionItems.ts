import { useQueryClient } from '@tanstack/react-query';
import { useCallback, useMemo } from 'react';
import type { RowId } from '../../backend/events';
import { rowsKey } from '../../backend/lists';
import { traducir } from '../../i18n';
import { type ItemOfRecap, LEFTOVERS, splitItems } from './leftovers';
import { useItemChanges } from './useItemChanges';
import { useLeftovers } from './useLeftovers';

export interface RecapOfItems {
  id: RowId;
  name?: string | null;
  created_at?: string | null;
  date?: string | null;
}

/** The action items of one recap or of several together, and what can be done with them. */
export function useActionItems(workspaceId: string, recaps: readonly RecapOfItems[]) {
  const ids = useMemo(() => recaps.map(({ id }) => String(id)), [recaps]);
  const read = useLeftovers(workspaceId, ids);
  const changes = useItemChanges(workspaceId);
  const client = useQueryClient();
  const recargar = useCallback(() => {
    for (const id of ids) void client.invalidateQueries({ queryKey: rowsKey(LEFTOVERS, id) });
  }, [client, ids]);
  const items = useMemo(
    () =>
      splitItems(
        recaps.flatMap(({ id, name, created_at, date }, index): ItemOfRecap[] => {
          const [found] = read[index]?.rows ?? [];
          const ofRecap = {
            meeting_id: String(id),
            meeting_name: name || traducir('Sin título'),
            meeting_at: created_at ?? date ?? null,
            can_edit: found?.canEdit !== false,
          };
          return (found?.rows ?? []).map((row) => ({ ...row, ...ofRecap }));
        }),
      ),
    [recaps, read],
  );
  return {
    ...items,
    ...changes,
    read,
    recargar,
    loading: read.some(({ isPending }) => isPending),
    leyendo: read.some(({ isFetching }) => isFetching),
    /** Of these there may be more, or newer, than is shown. */
    sinLeer: read.filter(({ isError }) => isError).length,
  };
}
