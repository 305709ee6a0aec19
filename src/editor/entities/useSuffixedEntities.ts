import { useMemo } from 'react';
import { RELATIONS, useRows } from '../../backend/lists';
import type { KnowledgeEntity } from '../../records/entity';
import { withOrgSuffixes } from './orgSuffixes';

/** The entities of a text with where each belongs, as far as that could be read. */
export function useSuffixedEntities(
  entities: readonly KnowledgeEntity[],
  workspaceId: string | null | undefined,
) {
  const { rows: relations } = useRows(RELATIONS, (entities.length > 0 && workspaceId) || null);
  return useMemo(() => withOrgSuffixes(entities, relations), [entities, relations]);
}
