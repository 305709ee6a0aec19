import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { getEntityDossier } from '../../backend/calls/atlasEntity';
import { eventBus } from '../../backend/events';
import { type List, rowsKey, useRows } from '../../backend/lists';
import type { EntityDossier } from '../../records/atlas';
import type { KnowledgeEntity } from '../../records/entity';
import type { ScreenTask } from '../../records/task';

/** A task of an entity. One on its way to the server says so. */
export type EntityTask = ScreenTask & { guardando?: boolean };

export type Dossier = Omit<EntityDossier, 'tasks'> & { entityId: string; tasks: EntityTask[] };

/**
 * What belongs to an entity: a list of one, whose part is the entity's id. A change lies over the dossiers of
 * every entity of the workspace, so that a task changes wherever it stands.
 */
export const DOSSIERS: List<Dossier> = {
  name: 'dossiers',
  async read(workspaceId, token, entityId = '') {
    const limits = { note_limit: 30, task_limit: 50 };
    const dossier = await getEntityDossier(workspaceId, entityId, token, limits);
    return dossier ? [{ ...dossier, entityId }] : [];
  },
  event: 'tasks:updated',
  isUntold: true,
};

const ALSO_CHANGED_BY = ['workspace:meetings:changed', 'workspace:documents:changed'] as const;

/** Null until it has been read: nothing of the entity looked at before is ever in it. */
export function useDossier(workspaceId: string, { id }: Pick<KnowledgeEntity, 'id'>) {
  const { rows, estado, refetch } = useRows(DOSSIERS, workspaceId, String(id));
  const client = useQueryClient();
  useEffect(() => {
    const queryKey = rowsKey(DOSSIERS, workspaceId);
    const stops = ALSO_CHANGED_BY.map((event) =>
      eventBus.on(event, (changed) => {
        if (changed.workspaceId && changed.workspaceId !== workspaceId) return;
        void client.invalidateQueries({ queryKey });
      }),
    );
    return () => {
      for (const stop of stops) stop();
    };
  }, [client, workspaceId]);
  return { dossier: rows[0] ?? null, estado, recargar: refetch };
}
