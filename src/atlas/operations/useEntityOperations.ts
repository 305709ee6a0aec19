import { useMemo } from 'react';
import type { AtlasActions } from '../contexts';
import type { usePlace } from '../screen/usePlace';
import { useRelationChanges } from './useRelationChanges';

/** All that can be done to entities and their relations. It stays the same as long as the section does. */
export function useEntityOperations(
  workspaceId: string,
  place: ReturnType<typeof usePlace>[1],
): AtlasActions {
  const onManageHardRelation = useRelationChanges(workspaceId);
  return useMemo(() => ({ ...place, onManageHardRelation }), [place, onManageHardRelation]);
}
