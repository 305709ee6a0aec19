import type { EntitySuggestion } from '../../backend/calls/recaps';
import { facetKey } from '../../items/facets';
import { type Meeting, timeOfRecap } from '../../records/meeting';
import { compararNombres, normalizarNombre } from '../../records/names';

/** How the recaps are cut: by day, or to those of one entity. Without a facet they stand in series. */
export type Facet = ChronoFacet | EntityFacet;

interface ChronoFacet {
  kind: 'chrono';
  label: string;
}

export type FacetType = (typeof FACET_TYPES)[number];

export interface EntityFacet {
  kind: 'entity';
  entityType: FacetType;
  id: number | string;
  label: string;
  /** How many recaps are about it. */
  count: number;
  /** When the oldest of them was recorded. */
  earliest: number;
  isNew: boolean;
}

export const FACET_TYPES = ['category', 'project', 'organization', 'person'] as const;

/** A subject that came up once isn't one yet. */
const FEWEST: Record<FacetType, number> = { category: 2, project: 1, organization: 1, person: 1 };
const NEW_FOR_MS = 12 * 24 * 60 * 60 * 1000;

type FacetGroups = Record<FacetType, EntityFacet[]>;

type Recap = Pick<Meeting, 'created_at' | 'date' | 'entities'>;

/** What the recaps are about, the most frequent first. */
export function facetsOf(recaps: readonly Recap[], now = Date.now()): FacetGroups {
  const facets = new Map<string, EntityFacet>();
  for (const recap of recaps) {
    const time = timeOfRecap(recap);
    const counted = new Set<string>();
    for (const { id, type, name } of recap.entities ?? []) {
      if (!isFacetType(type)) continue;
      const facet = { kind: 'entity', entityType: type, id, label: name } as const;
      const key = facetKey(facet);
      if (counted.has(key)) continue;
      counted.add(key);
      const known = facets.get(key);
      if (!known) facets.set(key, { ...facet, count: 1, earliest: time, isNew: false });
      else {
        known.count += 1;
        // One whose time can't be read makes the whole unknown.
        known.earliest = Math.min(known.earliest, time);
      }
    }
  }
  const groups: FacetGroups = { category: [], project: [], organization: [], person: [] };
  for (const facet of facets.values()) {
    if (facet.count < FEWEST[facet.entityType]) continue;
    facet.isNew = now - facet.earliest <= NEW_FOR_MS;
    groups[facet.entityType].push(facet);
  }
  for (const group of Object.values(groups)) {
    group.sort((a, b) => b.count - a.count || compararNombres(a.label, b.label));
  }
  return groups;
}

const isFacetType = (type: string): type is FacetType => FACET_TYPES.some((each) => each === type);

/** Of a name with and without something added to it, such as "S. A.", the longer one is enough. */
export function dedupeSuggestions(suggestions: readonly EntitySuggestion[]): EntitySuggestion[] {
  const byLength = suggestions
    .map((suggestion) => ({ suggestion, name: normalizarNombre(suggestion.name) }))
    .filter(({ name }) => name)
    .sort((a, b) => b.name.length - a.name.length);
  const kept: typeof byLength = [];
  for (const each of byLength) {
    const words = each.name.split(' ');
    const isSaid = kept.some(({ suggestion: { type }, name }) => {
      if (type !== each.suggestion.type) return false;
      const said = name.split(' ');
      return name.includes(each.name) || words.every((word) => said.includes(word));
    });
    if (!isSaid) kept.push(each);
  }
  return kept.map(({ suggestion }) => suggestion);
}
