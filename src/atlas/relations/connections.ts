/*
 * Gathers what an entity is connected to from saved relations, the hierarchy, insights, the
 * relations cache and the dossier. The sources are read from the surest to the weakest into one
 * map keyed by id, and the first find of an entity stands, so the order of the loops decides both
 * its state and its place in the result. Sources that hold names instead of ids are resolved
 * through a lookup by normalized name.
 */
import type { EntityInsights, EntityRelation } from '../../records/atlas';
import { type KnowledgeEntity, normalizarTipoDeEntidad, tipoDeEntidad } from '../../records/entity';
import { normalizarNombre } from '../../records/names';
import type { RelatedEntities } from '../../records/task';
import type { Dossier } from '../entity/useDossier';
import type { Hierarchy } from './hierarchy';
import { type LinkedType, relationSlotsFor } from './slots';

/** Somebody or something that an entity hangs together with. */
export interface Connection {
  entity: KnowledgeEntity;
  type: LinkedType;
  /** Somebody saved it, it comes from what the entity is part of, or it only seems so. */
  state: 'saved' | 'inherited' | 'suggested';
  /**
   * Set for saved connections alone; changing or removing one depends on it.
   */
  relation?: EntityRelation;
  /** The entity on the screen is the relation's first end. */
  isSource?: boolean;
  /** How a suggestion was come upon: two that are often named together. */
  seen?: { together: number; lift: number };
}

interface Known {
  allEntities: readonly KnowledgeEntity[];
  entityById: ReadonlyMap<string, KnowledgeEntity>;
  workspaceRelations: readonly EntityRelation[];
  jerarquia: Hierarchy;
  dossier: Pick<Dossier, 'tasks' | 'definitions'> | null;
  insights: EntityInsights | null;
}

/**
 * Slots and groups call a category 'entity', so types have to be translated before they are
 * compared with a slot's targetType.
 */
const linkedType = (entity: KnowledgeEntity): LinkedType => {
  const type = tipoDeEntidad(entity);
  return type === 'category' ? 'entity' : type;
};

/** Everything that an entity hangs together with, each once: what is saved first, then what is surest. */
export function connectionsOf(entity: KnowledgeEntity, known: Known): Connection[] {
  const { allEntities, entityById, workspaceRelations, jerarquia, dossier, insights } = known;
  const type = tipoDeEntidad(entity);
  if (type === 'category') return [];
  const found = new Map<string, Connection>();
  const add = (other: KnowledgeEntity | undefined, rest: Omit<Connection, 'entity' | 'type'>) => {
    // Passes over names and ids that led to nobody, the entity itself, and whatever a surer source
    // has already added.
    if (!other || other.id === entity.id || found.has(String(other.id))) return;
    found.set(String(other.id), { entity: other, type: linkedType(other), ...rest });
  };

  const own = String(entity.id);
  // Two rows between the same pair give one connection, with the relation and direction of the
  // first.
  for (const relation of workspaceRelations) {
    const [from, to] = [String(relation.from_entity_id), String(relation.to_entity_id)];
    if (from !== own && to !== own) continue;
    const isSource = from === own;
    add(entityById.get(isSource ? to : from), { state: 'saved', relation, isSource });
  }

  const byName = new Map<string, KnowledgeEntity>();
  const named = (name: string | undefined) => {
    // Filled at the first lookup, so an entity without names to resolve costs no pass over the
    // workspace. Of two entities whose names normalize alike, the later one is found.
    if (byName.size === 0) {
      for (const each of allEntities) byName.set(normalizarNombre(each.canonical_name), each);
    }
    return byName.get(normalizarNombre(name));
  };
  if (type === 'project' || type === 'organization') {
    for (const name of jerarquia.getParentPersons(entity.id)) {
      add(named(name), { state: 'inherited' });
    }
  }
  for (const organization of jerarquia.getInheritedOrgs(entity.id)) {
    add(organization, { state: 'inherited' });
  }

  // A suggestion has to fit a slot of this type, or there would be no relation to save it as.
  const linked = new Set(relationSlotsFor(type).map(({ targetType }) => targetType));
  const suggest = (other: KnowledgeEntity | undefined, seen?: Connection['seen']) => {
    if (other && linked.has(linkedType(other))) {
      add(other, { state: 'suggested', ...(seen && { seen }) });
    }
  };
  // Insights go before the other suggestions because they bring the figures: an entity found later
  // by name as well keeps its seen.
  for (const { id, together, lift } of insights?.relations ?? []) {
    suggest(entityById.get(String(id)), { together, lift });
  }
  const { relations = [], related_projects = [] } = entity.relations_cache ?? {};
  const cached = [
    ...relations.filter(({ entity_type }) => isOther(entity_type, type)).map(nameOf),
    ...related_projects,
  ];
  for (const name of cached) suggest(named(name));
  // A dossier that is null adds nothing; tasks are read before definitions.
  for (const { related_entities } of [...(dossier?.tasks ?? []), ...(dossier?.definitions ?? [])]) {
    for (const name of namesIn(related_entities, type)) suggest(named(name));
  }
  // A Map keeps the order of insertion, so no sorting is needed.
  return [...found.values()];
}

/** Two of a kind are often named together without more: only projects belong to each other. */
const isOther = (word: string, type: string) =>
  word === 'project' || normalizarTipoDeEntidad(word) !== type;

const nameOf = ({ entity_name }: { entity_name: string }) => entity_name;

/**
 * Clients count as organizations. The list of the entity's own kind is dropped: for a project,
 * people ['eva'] and clients ['Beta'] come through while projects ['Portal'] doesn't. Items may be
 * plain strings or objects, and an object without a name yields nothing.
 */
function namesIn(related: RelatedEntities | null | undefined, type: string): string[] {
  const lists = {
    person: related?.people,
    organization: [...(related?.organizations ?? []), ...(related?.clients ?? [])],
    project: related?.projects,
    entity: related?.entities,
  };
  return Object.entries(lists)
    .filter(([kind]) => kind !== type)
    .flatMap(([, list = []]) => list)
    .flatMap((item) => (typeof item === 'string' ? item : (item.name ?? [])));
}
