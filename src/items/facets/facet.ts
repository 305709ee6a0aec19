import { searchBy } from '../../records/search';
import type { Icono } from '../../ui/kit';

/** What a list is cut by, as its row in the navigation shows it. */
export interface FacetOfNav {
  kind: string;
  /** Of an entity. */
  entityType?: string;
  id?: number | string;
  label: string;
  count: number;
  isNew?: boolean;
}

export interface FacetGroup<Facet extends FacetOfNav> {
  key: string;
  title: string;
  facets: readonly Facet[];
  colorOf(facet: Facet): string;
  /** In place of the coloured dot. */
  iconOf?(facet: Facet): Icono | undefined;
}

/** Names a facet among those that a workspace hides. */
export const facetKey = ({
  kind,
  entityType,
  id,
}: Pick<FacetOfNav, 'kind' | 'entityType' | 'id'>) =>
  kind === 'entity' ? `e:${entityType}:${id}` : `${kind}:${id ?? ''}`;

const byLabel = searchBy<FacetOfNav>(({ label }) => [label]);

/** What a group shows of itself: hiding one brings in no other. */
export function shownFacets<Facet extends FacetOfNav>(
  group: readonly Facet[],
  search: string,
  hidden: readonly string[],
  most = Number.POSITIVE_INFINITY,
): Facet[] {
  return group
    .filter(byLabel(search))
    .slice(0, most)
    .filter((facet) => !hidden.includes(facetKey(facet)));
}
