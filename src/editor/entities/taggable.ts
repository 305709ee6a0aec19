import type { KnowledgeEntity } from '../../records/entity';
import { claveSinAcentos } from '../../records/names';

const PROPOSED = new Set([
  ...['person', 'persona', 'people'],
  ...['organization', 'organizacion', 'client', 'cliente'],
  ...['project', 'proyecto'],
]);
const TAGGABLE = new Set([...PROPOSED, 'entity', 'etiqueta']);

type ConTipo = Pick<KnowledgeEntity, 'entity_type' | 'type'>;

const kindOf = ({ entity_type, type }: ConTipo) => claveSinAcentos(entity_type || type);

/** Topics are never completed or drawn in a text. */
export const isTaggableEntity = (entity: ConTipo): boolean => TAGGABLE.has(kindOf(entity));

/** Tags are drawn, but not proposed for what is being written. */
export const isProposable = (entity: ConTipo): boolean => PROPOSED.has(kindOf(entity));

export const filterTaggableEntities = <Entity extends ConTipo>(
  list: readonly Entity[] | null | undefined,
): Entity[] => (Array.isArray(list) ? list.filter(isTaggableEntity) : []);

/** A name as it is written into a text. */
export const formaCanonica = ({ canonical_name }: Pick<KnowledgeEntity, 'canonical_name'>) =>
  (canonical_name ?? '').trim().replace(/\s+/g, ' ');
