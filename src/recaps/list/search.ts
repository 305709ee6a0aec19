import type { Meeting } from '../../records/meeting';
import { searchBy } from '../../records/search';
import type { Facet } from '../facets/facets';

/** Whether a recap belongs to a facet; every one does to the days, and to none. */
function isOf({ entities = [] }: Meeting, facet: Facet | null): boolean {
  if (facet?.kind !== 'entity') return true;
  return entities.some(({ id, type }) => id === facet.id && type === facet.entityType);
}

export function findRecaps(
  recaps: readonly Meeting[],
  facet: Facet | null,
  search: string,
): Meeting[] {
  const isFound = byText(search);
  return recaps.filter((recap) => isOf(recap, facet) && isFound(recap));
}

const byText = searchBy<Meeting>(({ name, notes_preview, notes }) => [
  name,
  notes_preview || notes,
]);
