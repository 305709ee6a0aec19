import type { KnowledgeEntity } from '../../records/entity';
import { claveSinAcentos } from '../../records/names';

/** The kinds that are matched while writing. */
const MATCHED = [
  ...['person', 'persona', 'people'],
  ...['organization', 'organizacion', 'client', 'cliente'],
  ...['project', 'proyecto'],
];
const TAGGABLE = new Set([...MATCHED, 'entity', 'etiqueta']);
const matched = new Set(MATCHED);

type ConTipo = Pick<KnowledgeEntity, 'entity_type' | 'type'>;

const kindOf = ({ entity_type, type }: ConTipo) => claveSinAcentos(entity_type || type);

/** Topics are never completed or drawn in a text. */
export const isTaggableEntity = (entity: ConTipo): boolean => TAGGABLE.has(kindOf(entity));

export const filterTaggableEntities = <Entity extends ConTipo>(
  list: readonly Entity[] | null | undefined,
): Entity[] => (Array.isArray(list) ? list.filter(isTaggableEntity) : []);

/** Tags are drawn, but not proposed. */
export const isProposable = (entity: ConTipo): boolean => matched.has(kindOf(entity));

/** A name as it is written into a text. */
export const formaCanonica = ({ canonical_name }: Pick<KnowledgeEntity, 'canonical_name'>) =>
  (canonical_name ?? '').trim().replace(/\s+/g, ' ');
