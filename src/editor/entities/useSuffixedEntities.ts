import { useMemo } from 'react';
import { RELATIONS, useRows } from '../../backend/lists';
import type { KnowledgeEntity } from '../../records/entity';
import { oncePerList } from '../../records/oncePerList';
import { withOrgSuffixes } from './orgSuffixes';

const suffixed = oncePerList((relations: Parameters<typeof withOrgSuffixes>[1] & object) =>
  oncePerList((entities: readonly KnowledgeEntity[]) => withOrgSuffixes(entities, relations)),
);

/** The entities of a text with where each belongs, as far as that could be read. */
export function useSuffixedEntities(entities: readonly KnowledgeEntity[]) {
  // They are the reader's own, also in a text that somebody else shares.
  const { rows: relations } = useRows(RELATIONS, entities[0]?.workspace_id ?? null);
  return useMemo(() => suffixed(relations)(entities), [entities, relations]);
}
