import type { RowId } from '../../../backend/events';
import type { RelatedEntities } from '../../../records/task';
import { LISTAS_DE_DIMENSION } from '../../../records/taskRelations';

/** What else a task is about, on the page of one of its entities. */
export function withoutEntity(
  related: RelatedEntities | null | undefined,
  id: RowId,
): RelatedEntities {
  const others: RelatedEntities = {};
  for (const list of Object.values(LISTAS_DE_DIMENSION).flat()) {
    const rest = related?.[list]?.filter(
      (other) => typeof other === 'string' || String(other.id) !== String(id),
    );
    if (rest) others[list] = rest;
  }
  return others;
}
