import type { RowId } from '../../backend/events';
import type { EntityRelation, RelationType } from '../../records/atlas';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';

/** What entities are part of, read out of the saved relations. Relations can run in a circle. */
export interface Hierarchy {
  /** The first of its own kind that it points to as a part, whatever that relation is called. */
  getParent: (id: RowId) => KnowledgeEntity | null;
  /** The nearest first. */
  getAncestors: (id: RowId) => KnowledgeEntity[];
  isAncestorOf: (id: RowId, other: RowId) => boolean;
  /** Those with the same parent. */
  getSiblings: (id: RowId) => KnowledgeEntity[];
  /** A project's organization, and those of the projects that it is part of. */
  getInheritedOrgs: (id: RowId) => KnowledgeEntity[];
  /** The names of the people who appear with its parent. */
  getParentPersons: (id: RowId) => string[];
}

export function hierarchyOf(
  relations: readonly EntityRelation[],
  entityById: ReadonlyMap<string, KnowledgeEntity>,
): Hierarchy {
  const ofId = (id: RowId) => entityById.get(String(id));
  const targets = endsBy(relations, 'from_entity_id', 'to_entity_id');

  const parts = relations.filter(({ relation_type: type }) => !BESIDE.includes(type));
  const wholes = endsBy(parts, 'from_entity_id', 'to_entity_id');
  const members = endsBy(parts, 'to_entity_id', 'from_entity_id');

  const ofSameKind = (id: RowId, others: ReadonlyMap<string, string[]>) => {
    const own = ofId(id);
    return (others.get(String(id)) ?? []).flatMap((other) => {
      const entity = ofId(other);
      return own && entity && tipoDeEntidad(entity) === tipoDeEntidad(own) ? entity : [];
    });
  };
  const getParent = (id: RowId) => ofSameKind(id, wholes)[0] ?? null;
  const getAncestors = (id: RowId) => {
    const seen = new Set([String(id)]);
    const found: KnowledgeEntity[] = [];
    for (let at = getParent(id); at && !seen.has(String(at.id)); at = getParent(at.id)) {
      seen.add(String(at.id));
      found.push(at);
    }
    return found;
  };
  const organizationOf = (id: RowId) =>
    (targets.get(String(id)) ?? [])
      .map(ofId)
      .find((entity) => entity && tipoDeEntidad(entity) === 'organization');

  return {
    getParent,
    getAncestors,
    isAncestorOf: (id, other) => getAncestors(other).some((each) => String(each.id) === String(id)),
    getSiblings(id) {
      const parent = getParent(id);
      const all = parent ? ofSameKind(parent.id, members) : [];
      return all.filter((each) => String(each.id) !== String(id));
    },
    getInheritedOrgs(id) {
      const own = ofId(id);
      if (!own || !INHERITS.includes(own.type ?? own.entity_type ?? '')) return [];
      const line = [own, ...getAncestors(id)];
      return [...new Set(line.flatMap((each) => organizationOf(each.id) ?? []))];
    },
    getParentPersons: (id) =>
      (getParent(id)?.relations_cache?.relations ?? []).flatMap(({ entity_type, entity_name }) =>
        entity_type === 'person' && entity_name ? entity_name : [],
      ),
  };
}

/** Who buys from somebody, or works with them, is no part of them. */
const BESIDE: readonly RelationType[] = ['client', 'partner'];

/** An organization has its own; only what is stored as a client takes others', as projects do. */
const INHERITS = ['project', 'client'];

type End = 'from_entity_id' | 'to_entity_id';

function endsBy(relations: readonly EntityRelation[], by: End, end: End) {
  const ends = new Map<string, string[]>();
  for (const relation of relations) {
    const key = String(relation[by]);
    const known = ends.get(key);
    if (known) known.push(String(relation[end]));
    else ends.set(key, [String(relation[end])]);
  }
  return ends;
}
