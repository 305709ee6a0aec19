import { useQueryClient } from '@tanstack/react-query';
import { useCallback } from 'react';
import { manageEntityRelation } from '../../backend/calls/atlas';
import { changeRows, RELATIONS } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { cambioOptimista } from '../../ui/kit';
import type { AtlasActions } from '../contexts';
import { isBetween } from '../relations/between';

/** Saves, retypes and removes relations. The server says what then stands between the two. */
export function useRelationChanges(workspaceId: string): AtlasActions['onManageHardRelation'] {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return useCallback(
    async (change) => {
      const { action, from, to } = change;
      const type = change.action === 'remove' ? undefined : change.type;
      const { ok } = await cambioOptimista({
        error: traducir('No se pudo cambiar la relación.'),
        guardar: () =>
          changeRows(client, RELATIONS, workspaceId, {
            save: () => manageEntityRelation(workspaceId, from, to, action, getToken(), type),
            settle: (rows, now) => [...rows.filter((row) => !isBetween(row, from, to)), ...now],
          }),
      });
      return ok;
    },
    [client, workspaceId, getToken],
  );
}
