import { useCallback } from 'react';
import { upsertKnowledge } from '../../backend/calls/atlas';
import { ENTITIES, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { EntityTypeKey, KnowledgeEntity } from '../../records/entity';

/**
 * Makes an entity of the atlas, or finds the one that already goes by that name: the server knows
 * aliases and other spellings.
 */
export function useCrearEntidad(workspaceId: string | null) {
  const { getToken } = useAuth();
  const { change } = useRows(ENTITIES, workspaceId);
  return useCallback(
    async (nombre: string, type: EntityTypeKey): Promise<KnowledgeEntity> =>
      change({
        apply: (rows) => rows,
        save: async () => {
          const wanted = [{ canonical_name: nombre, type }];
          const { data } = await upsertKnowledge(workspaceId ?? '', wanted, getToken());
          const [entity] = data ?? [];
          if (!entity?.id) throw new Error(traducir('No se pudo crear. Probá de nuevo.'));
          return entity;
        },
        settle: (rows, entity) =>
          rows.some(({ id }) => id === entity.id) ? rows : [entity, ...rows],
      }),
    [change, workspaceId, getToken],
  );
}
