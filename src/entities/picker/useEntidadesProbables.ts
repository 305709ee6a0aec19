import { useCallback } from 'react';
import { confirmKnowledgeEntity, getKnowledgeProbables } from '../../backend/calls/atlas';
import { eventBus } from '../../backend/events';
import { type List, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import type { KnowledgeEntity } from '../../records/entity';
import { esProbable } from './matching';

const PROBABLES: List<KnowledgeEntity> = {
  name: 'probables',
  read: getKnowledgeProbables,
  event: 'workspace:entities:changed',
};

/** Entities that nobody has confirmed yet. To use one is to confirm it. */
export function useEntidadesProbables(workspaceId: string | null) {
  const { getToken } = useAuth();
  const { rows: probables, change } = useRows(PROBABLES, workspaceId);

  const usar = useCallback(
    async (entity: KnowledgeEntity): Promise<KnowledgeEntity> => {
      if (!workspaceId || !esProbable(entity)) return entity;
      const confirmed = await change({
        apply: (rows) => rows.filter(({ id }) => String(id) !== String(entity.id)),
        save: () => confirmKnowledgeEntity(workspaceId, entity.id, getToken()),
      });
      eventBus.emit('workspace:entities:changed', { workspaceId });
      return { ...entity, ...confirmed, confianza: 'confirmada', probable: false };
    },
    [workspaceId, change, getToken],
  );
  return { probables, usar };
}
