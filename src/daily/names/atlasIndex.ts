import type { EntityRelation } from '../../records/atlas';
import {
  type EntityTypeKey,
  type KnowledgeEntity,
  normalizarTipoDeEntidad,
} from '../../records/entity';
import { normalizarNombre } from '../../records/names';

/** Finds who is meant by a name, and whom or what they are tied to. */
export interface AtlasIndex {
  find(name: string, type?: EntityTypeKey): KnowledgeEntity | undefined;
  /** The first one of that type with which the atlas relates them. */
  relatedTo(name: string, type: EntityTypeKey): KnowledgeEntity | undefined;
}

export const tipoDe = ({ type, entity_type }: KnowledgeEntity): EntityTypeKey =>
  normalizarTipoDeEntidad(type ?? entity_type);

export function indexAtlas(
  entities: readonly KnowledgeEntity[],
  relations: readonly Pick<EntityRelation, 'from_entity_id' | 'to_entity_id'>[] = [],
): AtlasIndex {
  const byId = new Map(entities.map((entity) => [String(entity.id), entity]));
  const byName = new Map<string, KnowledgeEntity>();
  const add = (name: string, entity: KnowledgeEntity) => {
    const key = normalizarNombre(name);
    for (const place of [key, `${tipoDe(entity)}:${key}`]) {
      if (!byName.has(place)) byName.set(place, entity);
    }
  };
  // Whoever has the name itself comes before those who are also called so.
  for (const entity of entities) add(entity.canonical_name, entity);
  for (const entity of entities) for (const alias of entity.aliases ?? []) add(alias, entity);

  const find = (name: string, type?: EntityTypeKey) =>
    byName.get((type ? `${type}:` : '') + normalizarNombre(name));
  return {
    find,
    relatedTo(name, type) {
      const id = String(find(name)?.id);
      for (const { from_entity_id: from, to_entity_id: to } of relations) {
        if (String(from) !== id && String(to) !== id) continue;
        const other = byId.get(String(String(from) === id ? to : from));
        if (other && tipoDe(other) === type) return other;
      }
      return undefined;
    },
  };
}
