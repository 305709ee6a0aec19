import type { EntityRelation } from '../../records/atlas';
import {
  type EntityTypeKey,
  type KnowledgeEntity,
  normalizarTipoDeEntidad,
} from '../../records/entity';
import type { SuffixedEntity } from './namesInText';

type Relation = Pick<EntityRelation, 'from_entity_id' | 'to_entity_id'>;

/** Which related entity is named after an entity, best first: it must be the only one of its kind. */
const SUFFIX_KINDS: Partial<Record<EntityTypeKey, EntityTypeKey[]>> = {
  person: ['organization'],
  project: ['organization'],
  entity: ['project', 'organization'],
};

const kindOf = ({ type, entity_type }: KnowledgeEntity) =>
  normalizarTipoDeEntidad(type || entity_type);

/** The saved entities, each with the one organisation or project that it belongs to. */
export function withOrgSuffixes(
  entities: readonly KnowledgeEntity[],
  relations: readonly Relation[],
): SuffixedEntity[] {
  const saved = entities.filter((entity) => !('_local' in entity && entity._local));
  if (relations.length === 0) return saved;
  const byId = new Map(saved.map((entity) => [String(entity.id), entity]));
  const related = new Map<string, KnowledgeEntity[]>();
  const relate = (id: string, other: KnowledgeEntity | undefined) => {
    if (other) related.set(id, [...(related.get(id) ?? []), other]);
  };
  for (const { from_entity_id: from, to_entity_id: to } of relations) {
    relate(String(from), byId.get(String(to)));
    relate(String(to), byId.get(String(from)));
  }
  return saved.map((entity) => {
    const others = related.get(String(entity.id)) ?? [];
    const suffix = (SUFFIX_KINDS[kindOf(entity)] ?? [])
      .map((kind) => others.filter((other) => kindOf(other) === kind))
      .find((found) => found.length === 1)?.[0]
      ?.canonical_name.trim();
    return suffix ? { ...entity, _orgSuffix: suffix } : entity;
  });
}
