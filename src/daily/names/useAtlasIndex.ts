import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { getWorkspaceRelations } from '../../backend/calls/atlas';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import type { KnowledgeEntity } from '../../records/entity';
import { type AtlasIndex, indexAtlas } from './atlasIndex';

/** The atlas with what ties its people, projects and organizations together. */
export function useAtlasIndex(
  workspaceId: string,
  entities: readonly KnowledgeEntity[],
): AtlasIndex {
  const { getToken } = useAuth();
  const { data: relations, refetch } = useQuery({
    queryKey: ['ws', workspaceId, 'relations'],
    queryFn: async () => (await getWorkspaceRelations(workspaceId, getToken())) ?? [],
  });
  useEffect(
    () =>
      eventBus.on('workspace:relations:changed', (changed) => {
        if (changed.workspaceId === workspaceId) void refetch();
      }),
    [workspaceId, refetch],
  );
  return useMemo(() => indexAtlas(entities, relations), [entities, relations]);
}
