import { useQueryClient } from '@tanstack/react-query';
import { useCallback, useEffect } from 'react';
import { getEntityDossier } from '../../backend/calls/atlasEntity';
import { eventBus } from '../../backend/events';
import { type List, rowsKey, useRows } from '../../backend/lists';
import type { EntityDossier } from '../../records/atlas';
import type { KnowledgeEntity } from '../../records/entity';
import type { ScreenTask } from '../../records/task';

/** A task of an entity. One on its way to the server says so. */
export type EntityTask = ScreenTask & { guardando?: boolean };

export type Dossier = Omit<EntityDossier, 'tasks'> & { entityId: string; tasks: EntityTask[] };

/** Tasks of an entity that a first look brings, and how many more each further one. */
const FIRST_TASKS = 50;
const MORE_TASKS = 200;
/** How far somebody has looked through the tasks of an entity, by its id. */
const taskLimits = new Map<string, number>();

/**
 * What belongs to an entity: a list of one, whose part is the entity's id. A change lies over the dossiers of
 * every entity of the workspace, so that a task changes wherever it stands.
 */
export const DOSSIERS: List<Dossier> = {
  name: 'dossiers',
  async read(workspaceId, token, entityId = '') {
    const limits = { note_limit: 30, task_limit: taskLimits.get(entityId) ?? FIRST_TASKS };
    const dossier = await getEntityDossier(workspaceId, entityId, token, limits);
    return dossier ? [{ ...dossier, entityId }] : [];
  },
  event: 'tasks:updated',
  isUntold: true,
};

const ALSO_CHANGED_BY = [
  'workspace:meetings:changed',
  'workspace:documents:changed',
  'workspace:entities:changed',
] as const;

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
  const leerMasTareas = useCallback(() => {
    taskLimits.set(String(id), (taskLimits.get(String(id)) ?? FIRST_TASKS) + MORE_TASKS);
    return refetch();
  }, [id, refetch]);
  return { dossier: rows[0] ?? null, estado, recargar: refetch, leerMasTareas };
}
