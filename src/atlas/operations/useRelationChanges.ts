import { useQueryClient } from '@tanstack/react-query';
import { useCallback } from 'react';
import { manageEntityRelation } from '../../backend/calls/atlas';
import { changeRows, RELATIONS } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { EntityRelation } from '../../records/atlas';
import { cambioOptimista } from '../../ui/kit';
import type { AtlasActions, RelationChange } from '../contexts';
import { isBetween } from '../relations/between';

let lastTemporary = 0;

/** What will stand between the two. The server gives it its number, and a client its second row. */
function expected(change: RelationChange): EntityRelation[] {
  if (change.action === 'remove') return [];
  lastTemporary -= 1;
  const ends = { from_entity_id: Number(change.from), to_entity_id: Number(change.to) };
  return [{ id: lastTemporary, ...ends, relation_type: change.type }];
}

export const isBeingSaved = ({ id }: EntityRelation) => id < 0;

/** Saves, retypes and removes relations. What is between two entities changes as a whole. */
export function useRelationChanges(workspaceId: string): AtlasActions['onManageHardRelation'] {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return useCallback(
    async (change) => {
      const { action, from, to } = change;
      const type = change.action === 'remove' ? undefined : change.type;
      const becomes = (rows: EntityRelation[], now: EntityRelation[]) => [
        ...rows.filter((row) => !isBetween(row, from, to)),
        ...now,
      ];
      const shown = expected(change);
      const { ok } = await cambioOptimista({
        error: traducir('No se pudo cambiar la relación.'),
        guardar: () =>
          changeRows(client, RELATIONS, workspaceId, {
            apply: (rows) => becomes(rows, shown),
            save: () => manageEntityRelation(workspaceId, from, to, action, getToken(), type),
            settle: becomes,
          }),
      });
      return ok;
    },
    [client, workspaceId, getToken],
  );
}
