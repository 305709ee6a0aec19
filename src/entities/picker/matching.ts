import type { KnowledgeEntity } from '../../records/entity';
import { normalizarNombre } from '../../records/names';

/** A name by its letters and digits alone. */
export const claveCompacta = (text: string | null | undefined): string =>
  normalizarNombre(text).replace(/[^a-z0-9]/g, '');

/** Nobody has confirmed it, but it is likely real. */
export const esProbable = ({ probable, confianza }: KnowledgeEntity): boolean =>
  probable === true && confianza === 'sombra';

const namesOf = ({ canonical_name, aliases = [] }: KnowledgeEntity): string[] =>
  [canonical_name, ...aliases].map(normalizarNombre).filter(Boolean);

const ONESELF = new Set(['yo', 'vos', 'me', 'you']);

export function esExactamente(entity: KnowledgeEntity, query: string): boolean {
  const wanted = normalizarNombre(query);
  if (!wanted) return false;
  return namesOf(entity).includes(wanted) || (entity.es_yo === true && ONESELF.has(wanted));
}

/** Every word of the query stands somewhere in one of the names. */
export function coincide(entity: KnowledgeEntity, query: string): boolean {
  const words = normalizarNombre(query).split(' ').filter(Boolean);
  if (words.length === 0 || esExactamente(entity, query)) return true;
  return namesOf(entity).some((name) => words.every((word) => name.includes(word)));
}

/** Exact names first; without a query, oneself. */
export function exactasPrimero<Entity extends KnowledgeEntity>(
  entities: readonly Entity[],
  query: string,
): Entity[] {
  const isFirst = (entity: Entity) =>
    query.trim() ? esExactamente(entity, query) : entity.es_yo === true;
  return [...entities].sort((a, b) => Number(isFirst(b)) - Number(isFirst(a)));
}

/** The likely entities that none of those known already names, each once. */
export function probablesNoNombradas(
  entities: readonly KnowledgeEntity[],
  probables: readonly KnowledgeEntity[],
  isWanted: (entity: KnowledgeEntity) => boolean = () => true,
): KnowledgeEntity[] {
  const known = new Set(
    entities.flatMap(({ canonical_name, aliases = [] }) =>
      [canonical_name, ...aliases].map(claveCompacta),
    ),
  );
  return probables.filter((entity) => {
    const key = claveCompacta(entity.canonical_name);
    if (!esProbable(entity) || !isWanted(entity) || !key || known.has(key)) return false;
    known.add(key);
    return true;
  });
}
