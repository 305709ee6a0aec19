import { useEffect, useMemo, useState } from 'react';
import { getWorkspaceRelations } from '../../backend/calls/atlas';
import { useAuth } from '../../backend/session';
import type { EntityRelation } from '../../records/atlas';
import type { KnowledgeEntity } from '../../records/entity';
import { withOrgSuffixes } from './orgSuffixes';

/** The entities of a text with where each belongs, as far as that could be read. */
export function useSuffixedEntities(
  entities: readonly KnowledgeEntity[],
  workspaceId: string | null | undefined,
) {
  const token = useAuth().getToken();
  const [relations, setRelations] = useState<readonly EntityRelation[]>([]);
  const isNeeded = entities.length > 0;
  useEffect(() => {
    if (!workspaceId || !isNeeded) return;
    let isOvertaken = false;
    getWorkspaceRelations(workspaceId, token)
      .then((read) => !isOvertaken && setRelations(read))
      .catch(() => {});
    return () => {
      isOvertaken = true;
    };
  }, [workspaceId, token, isNeeded]);
  return useMemo(() => withOrgSuffixes(entities, relations), [entities, relations]);
}
