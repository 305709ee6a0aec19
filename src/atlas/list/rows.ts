/*
 * Turns a flat set of entities into the rows to draw, each with its depth. It filters and sorts
 * first, then either returns a flat list for a search or hangs projects under their parents and
 * walks down from the roots. The chosen order applies to the roots, while children go by name.
 */
import type { ItemSort } from '../../items/sorting/sorting';
import type { EntityTypeKey, KnowledgeEntity } from '../../records/entity';
import { tipoDeEntidad } from '../../records/entity';
import { compararNombres } from '../../records/names';
import type { Hierarchy } from '../relations/hierarchy';
import { entityFound } from '../search';

export interface AtlasRow {
  entity: KnowledgeEntity;
  /** How deep it lies in other projects. */
  depth: number;
}

interface Wanted {
  search: string;
  typeFilter: EntityTypeKey | null;
  sort: ItemSort;
  /** They stand above the list. */
  pinned: ReadonlySet<string>;
}

/** The rows of the list: projects under those that they are part of, unless something is searched. */
export function atlasRows(
  entities: readonly KnowledgeEntity[],
  { getParent }: Pick<Hierarchy, 'getParent'>,
  { search, typeFilter, sort, pinned }: Wanted,
): AtlasRow[] {
  const isFound = entityFound(search);
  // The filter makes a new array, so sorting in place leaves the caller's entities as they were.
  const listed = entities
    .filter(
      (entity) =>
        !entity.es_yo &&
        !pinned.has(String(entity.id)) &&
        (!typeFilter || tipoDeEntidad(entity) === typeFilter) &&
        isFound(entity),
    )
    .sort(SORTS[sort]);
  if (search.trim()) return listed.map((entity) => ({ entity, depth: 0 }));

  // Holds the objects themselves, so `getParent` has to return the same instances that came in as
  // `entities`.
  const isListed = new Set(listed);
  const children = new Map<KnowledgeEntity, KnowledgeEntity[]>();
  const roots: KnowledgeEntity[] = [];
  for (const entity of listed) {
    // Only projects nest. When the parent is pinned or filtered out, the child becomes a root:
    // with Portal pinned, Alta and Baja move up to depth 0.
    const parent = tipoDeEntidad(entity) === 'project' ? getParent(entity.id) : null;
    if (!parent || !isListed.has(parent)) roots.push(entity);
    else children.set(parent, [...(children.get(parent) ?? []), entity]);
  }
  // Keeps an entity from getting two rows, and shows afterwards which ones the walk never reached.
  const placed = new Set<KnowledgeEntity>();
  const rows: AtlasRow[] = [];
  const place = (entity: KnowledgeEntity, depth: number) => {
    if (placed.has(entity)) return;
    placed.add(entity);
    rows.push({ entity, depth });
    for (const child of (children.get(entity) ?? []).sort(byName)) place(child, depth + 1);
  };
  for (const root of roots) place(root, 0);
  // Projects that are part of each other hang from no root.
  const circled = listed.filter((entity) => !placed.has(entity));
  // Whatever hangs below such a circle isn't reached either. All of it is added flat at the end,
  // in the chosen order, so that nothing listed gets lost.
  return [...rows, ...circled.map((entity) => ({ entity, depth: 0 }))];
}

const byName = (one: KnowledgeEntity, other: KnowledgeEntity) =>
  compararNombres(one.canonical_name, other.canonical_name);

/**
 * A missing or unreadable date parses to NaN, which would spoil the comparison; as 0 it counts as
 * the oldest.
 */
const dateOf = ({ updated_at, created_at }: KnowledgeEntity) =>
  Date.parse(updated_at || created_at || '') || 0;
const byDate = (one: KnowledgeEntity, other: KnowledgeEntity) => dateOf(one) - dateOf(other);

const SORTS: Record<ItemSort, (one: KnowledgeEntity, other: KnowledgeEntity) => number> = {
  alpha_asc: byName,
  // Swaps the arguments instead of reversing the result, so equal names keep the order they came
  // in.
  alpha_desc: (one, other) => byName(other, one),
  modified_asc: byDate,
  modified_desc: (one, other) => byDate(other, one),
};
