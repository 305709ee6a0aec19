import type { Meeting } from '../../records/meeting';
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
  const wanted = search.trim().toLowerCase();
  const holds = (text: string | undefined) => Boolean(text?.toLowerCase().includes(wanted));
  return recaps.filter(
    (recap) =>
      isOf(recap, facet) &&
      (!wanted || holds(recap.name) || holds(recap.notes_preview || recap.notes)),
  );
}
