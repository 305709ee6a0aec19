/*
 * Gathers the atlas data, the dossier and the insights of one entity and derives its connections
 * from them, once in full and once without the suggested ones.
 */
import { useMemo } from 'react';
import type { KnowledgeEntity } from '../../records/entity';
import { useAtlasData, useAtlasHost } from '../contexts';
import { useDossier } from '../entity/useDossier';
import { useEntityWiki } from '../wiki/useEntityWiki';
import { connectionsOf } from './connections';

/** With whom and what an entity hangs together; `kept` without what only seems so. */
export function useConnections(entity: KnowledgeEntity) {
  const { workspaceId } = useAtlasHost();
  const data = useAtlasData();
  const { dossier } = useDossier(workspaceId, entity);
  const { insights } = useEntityWiki(entity);
  // Both lists keep their identity until one of the four inputs changes, so they can serve as
  // dependencies elsewhere.
  return useMemo(() => {
    const all = connectionsOf(entity, { ...data, dossier, insights });
    return { all, kept: all.filter(({ state }) => state !== 'suggested') };
  }, [entity, data, dossier, insights]);
}
