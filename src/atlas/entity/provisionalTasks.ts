/*
 * Picks the ghost tasks that refer to an entity, by id or by normalized name, and returns copies
 * with a status.
 */
import type { KnowledgeEntity } from '../../records/entity';
import { normalizarNombre } from '../../records/names';
import type { GhostTask, RelatedEntity } from '../../records/task';

/**
 * References under other keys, such as `clients`, don't count.
 */
const RELATED_ENTITY_KEYS = ['people', 'organizations', 'projects', 'entities'] as const;

/** The lines of daily notes that will be tasks and name the entity, with the state they have by now. */
export function provisionalTasksOfEntity(
  tasks: readonly GhostTask[],
  { id, canonical_name }: Pick<KnowledgeEntity, 'id' | 'canonical_name'>,
): GhostTask[] {
  const name = normalizarNombre(canonical_name);
  const isNamedIn = ({ related_entities: related }: GhostTask) =>
    RELATED_ENTITY_KEYS.some((key) =>
      related?.[key]?.some((reference) => {
        const named: Partial<RelatedEntity> =
          typeof reference === 'string' ? { name: reference } : reference;
        // Ids may be numbers or text, so 7 and '7' match. Differing ids don't end the check: the
        // name may still match.
        if (named.id && String(named.id) === String(id)) return true;
        // Without the guard, an entity with an empty name would match references that have none.
        return name !== '' && normalizarNombre(named.name) === name;
      }),
    );
  return tasks
    .filter(isNamedIn)
    .map((task) => ({ ...task, ghost: true, status: task.ghostDone ? 'completed' : 'pending' }));
}
