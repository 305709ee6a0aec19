import { useMemo } from 'react';
import { RELATIONS, useRows } from '../../backend/lists';
import type { KnowledgeEntity } from '../../records/entity';
import { withOrgSuffixes } from './orgSuffixes';

/** The entities of a text with where each belongs, as far as that could be read. */
export function useSuffixedEntities(entities: readonly KnowledgeEntity[]) {
  // They are the reader's own, also in a text that somebody else shares.
  const { rows: relations } = useRows(RELATIONS, entities[0]?.workspace_id ?? null);
  return useMemo(() => withOrgSuffixes(entities, relations), [entities, relations]);
}
