import type { KnowledgeEntity } from '../../records/entity';
import { useAtlasActions, useAtlasData } from '../contexts';
import { SectionRow } from '../pieces/SectionRow';

/** With whom and what an entity hangs together. */
export function ConnectionsTab({ entity }: { entity: KnowledgeEntity }) {
  const { workspaceRelations, entityById } = useAtlasData();
  const { onSelectEntity } = useAtlasActions();
  const others = workspaceRelations.flatMap(({ from_entity_id: from, to_entity_id: to }) => {
    if (![from, to].map(String).includes(String(entity.id))) return [];
    return entityById.get(String(String(from) === String(entity.id) ? to : from)) ?? [];
  });
  return [...new Set(others)].map((other, index) => (
    <SectionRow
      key={other.id}
      titulo={other.canonical_name}
      primera={index === 0}
      onClick={() => onSelectEntity(other)}
    />
  ));
}
