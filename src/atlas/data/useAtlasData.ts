import { useCallback, useMemo } from 'react';
import { ATLAS_ENTITIES, RELATIONS, useRows } from '../../backend/lists';
import type { AtlasData } from '../contexts';
import { hierarchyOf } from '../relations/hierarchy';

export function useAtlasData(workspaceId: string): AtlasData {
  const entities = useRows(ATLAS_ENTITIES, workspaceId);
  const relations = useRows(RELATIONS, workspaceId);
  const { rows: allEntities, estado, refetch, isFetchedAfterMount: isFresh } = entities;
  const { rows: workspaceRelations, refetch: readRelations } = relations;
  const entityById = useMemo(
    () => new Map(allEntities.map((entity) => [String(entity.id), entity])),
    [allEntities],
  );
  const jerarquia = useMemo(
    () => hierarchyOf(workspaceRelations, entityById),
    [workspaceRelations, entityById],
  );
  const recargar = useCallback(() => {
    void refetch();
    void readRelations();
  }, [refetch, readRelations]);
  return useMemo(
    () => ({ allEntities, entityById, isFresh, workspaceRelations, jerarquia, estado, recargar }),
    [allEntities, entityById, isFresh, workspaceRelations, jerarquia, estado, recargar],
  );
}
