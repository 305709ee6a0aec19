/*
 * Counts clips by source, type, site and related entity, and decides whether a clip belongs to a
 * chosen row. clipFacets turns the lists into rows per group, leaving out those with no clips.
 * clipMatchesFacet applies the same comparisons to a single clip, so the two must change together,
 * or a row's count would differ from the clips it brings up.
 */
import { traducir } from '../../i18n';
import { CLIP_KINDS, sourceOf } from '../../items/clip/kinds';
import { facetKey } from '../../items/facets';
import type { ClipFacet, ClipType, WebClip } from '../../records/clip';
import { compararNombres } from '../../records/names';

/** What the rows of a group are of; each group has one kind. */
export type GroupKey = 'sources' | 'types' | 'domains' | EntityGroup;
type EntityGroup = 'projects' | 'organizations' | 'topics' | 'people';

/**
 * The type names that entities carry; topics are stored as 'category'. An entity of a type not
 * listed here gets no row.
 */
const ENTITIES: Record<EntityGroup, string> = {
  projects: 'project',
  organizations: 'organization',
  topics: 'category',
  people: 'person',
};

interface Counted {
  clips: readonly WebClip[];
  clipTypes: readonly ClipType[];
  artifacts: number;
}

/** What the clips can be cut by, with how many each has. */
export function clipFacets({
  clips,
  clipTypes,
  artifacts,
}: Counted): Record<GroupKey, ClipFacet[]> {
  // Rows keep the order of CLIP_KINDS with artifacts last, and are not sorted by count. Three
  // clips of one kind and no artifacts make one row, so the group comes back empty; with two
  // artifacts there are two rows and both are shown.
  const sources = [
    ...Object.entries(CLIP_KINDS).map(([id, { group }]) => ({
      id,
      label: group,
      count: clips.filter((clip) => sourceOf(clip) === id).length,
    })),
    { id: 'artifact', label: traducir('Artefactos'), count: artifacts },
  ]
    .filter(({ count }) => count > 0)
    .map((source): ClipFacet => ({ kind: 'source', ...source }));

  const types = clipTypes
    .map(({ id, name }): ClipFacet => {
      // Compared as strings, so that an id of 7 and one of "7" are the same type.
      const ofType = clips.filter(({ clip_type_id }) => String(clip_type_id) === String(id));
      return { kind: 'type', id, label: name, count: ofType.length };
    })
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count);
  // Takes in every falsy type id, just as the 'unclassified' case below does.
  const unclassified = clips.filter(({ clip_type_id }) => !clip_type_id).length;

  const domains = new Map<string, ClipFacet>();
  const entities = new Map<string, ClipFacet>();
  // Sites and entities have no list of their own, so their rows are gathered from the clips in a
  // single pass.
  for (const { domain, entities: about = [] } of clips) {
    if (domain) count(domains, { kind: 'domain', id: domain, label: domain, count: 1 });
    for (const { id, type, name } of about) {
      count(entities, { kind: 'entity', id, entityType: type, label: name, count: 1 });
    }
  }
  const about = (group: EntityGroup) =>
    sorted([...entities.values()].filter(({ entityType }) => entityType === ENTITIES[group]));
  // The unclassified row is added after sorting, so it stays last even when it has the highest
  // count.
  return {
    // A single source is no choice.
    sources: sources.length > 1 ? sources : [],
    types:
      unclassified > 0
        ? [
            ...types,
            { kind: 'unclassified', label: traducir('Sin clasificar'), count: unclassified },
          ]
        : types,
    domains: sorted([...domains.values()]),
    projects: about('projects'),
    organizations: about('organizations'),
    topics: about('topics'),
    people: about('people'),
  };
}

/**
 * The first facet with a given key is stored and later ones only raise its count, so its label is
 * the one met first. Three clips from one site give a row that starts at 1 and ends at 3. The
 * stored object is changed in place, so each call needs a fresh one.
 */
function count(counted: Map<string, ClipFacet>, facet: ClipFacet) {
  const known = counted.get(facetKey(facet));
  if (known) known.count += 1;
  else counted.set(facetKey(facet), facet);
}

/**
 * Sorts in place, which is fine for the new arrays passed here. With counts 2, 5 and 2 the 5 comes
 * first and the other two follow by name.
 */
const sorted = (facets: ClipFacet[]) =>
  facets.sort((a, b) => b.count - a.count || compararNombres(a.label, b.label));

export function clipMatchesFacet(clip: WebClip, facet: ClipFacet | null): boolean {
  switch (facet?.kind) {
    // A null facet has no kind, so with nothing selected every clip matches.
    case undefined:
      return true;
    case 'source':
      return facet.id === sourceOf(clip);
    case 'unclassified':
      return !clip.clip_type_id;
    case 'type':
      return String(clip.clip_type_id) === String(facet.id);
    case 'domain':
      return clip.domain === facet.id;
    case 'entity':
      // The type is compared as well as the id, and a clip without entities gives false, not
      // undefined.
      return Boolean(
        clip.entities?.some(({ id, type }) => id === facet.id && type === facet.entityType),
      );
  }
}
