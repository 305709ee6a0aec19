import type { KnowledgeEntity } from '../records/entity';
import { limpiarNombre, normalizarNombre } from '../records/names';

/** The entity with this id, else the first that bears this name, else the first that has it as an alias. */
export function findEntity(
  list: readonly KnowledgeEntity[] | null | undefined,
  { id, nombre }: { id?: number | string | null; nombre?: string | null },
): KnowledgeEntity | null {
  if (!list?.length) return null;
  const byId = id ? list.find((entity) => String(entity.id) === String(id)) : undefined;
  if (byId) return byId;
  const called = (wanted: string) => {
    const isWanted = (name: string) => wanted !== '' && normalizarNombre(name) === wanted;
    return (
      list.find(({ canonical_name }) => isWanted(canonical_name)) ??
      list.find(({ aliases }) => Array.isArray(aliases) && aliases.some(isWanted))
    );
  };
  // Some have an "@" in their own name.
  return (
    called(normalizarNombre(nombre)) ?? called(normalizarNombre(limpiarNombre(nombre))) ?? null
  );
}
