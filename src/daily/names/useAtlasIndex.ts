import { useMemo } from 'react';
import { RELATIONS, useRows } from '../../backend/lists';
import type { KnowledgeEntity } from '../../records/entity';
import { type AtlasIndex, indexAtlas } from './atlasIndex';

/** The atlas with what ties its people, projects and organizations together. */
export function useAtlasIndex(
  workspaceId: string,
  entities: readonly KnowledgeEntity[],
): AtlasIndex {
  const { rows: relations } = useRows(RELATIONS, workspaceId);
  return useMemo(() => indexAtlas(entities, relations), [entities, relations]);
}
