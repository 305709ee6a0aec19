import type { AtlasGraphEdges, EntityRelation, RelationType } from '../../records/atlas';
import { type EntityTypeKey, type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import type { AtlasEdgeKind } from './kinds';

export interface GraphNode {
  /** As text. */
  id: string;
  entity: KnowledgeEntity;
  type: EntityTypeKey;
  name: string;
  /** How many links it has, of any kind. */
  deg: number;
  /** Its radius grows with how often it is named, and how firmly it is tied. */
  r: number;
}

export interface GraphLink {
  from: string;
  to: string;
  layer: AtlasEdgeKind;
  /** Of a saved one. */
  type?: RelationType;
  /** How much more often than by chance the two appear together. */
  npmi?: number;
  /** How often they do. */
  together?: number;
}

export interface AtlasGraph {
  nodes: GraphNode[];
  links: GraphLink[];
  nodeById: ReadonlyMap<string, GraphNode>;
  neighbours: ReadonlyMap<string, ReadonlySet<string>>;
}

const pairOf = ({ from, to }: GraphLink) => [from, to].sort().join(':');

/** Every entity that has a link. Two of them share at most one that was found, and none beside a saved one. */
export function buildAtlasGraph(
  entities: readonly KnowledgeEntity[],
  relations: readonly EntityRelation[],
  edges: AtlasGraphEdges,
  typeFilter: EntityTypeKey | null,
): AtlasGraph {
  const kept = new Map(
    entities
      .filter((entity) => !typeFilter || tipoDeEntidad(entity) === typeFilter)
      .map((entity) => [String(entity.id), entity]),
  );
  const links: GraphLink[] = [];
  const used = new Set<string>();
  const add = (link: GraphLink, key: string) => {
    if (link.from === link.to || !kept.has(link.from) || !kept.has(link.to) || used.has(key))
      return;
    used.add(key);
    used.add(pairOf(link));
    links.push(link);
  };
  for (const { from_entity_id, to_entity_id, relation_type: type = 'hierarchy' } of relations) {
    const link: GraphLink = {
      from: String(from_entity_id),
      to: String(to_entity_id),
      layer: 'hard',
      type,
    };
    // A client's two rows are one.
    add(link, `${pairOf(link)} ${type}`);
  }
  for (const link of softLinks(edges)) add(link, pairOf(link));
  return graphOf(kept, links);
}

function softLinks({ wiki, semantic, sombras = [] }: AtlasGraphEdges): GraphLink[] {
  return [
    ...wiki.map(([from, to]) => ({ from: String(from), to: String(to), layer: 'wiki' as const })),
    ...semantic.map(({ from_id, to_id, npmi, together }) => ({
      from: String(from_id),
      to: String(to_id),
      layer: 'near' as const,
      npmi,
      together,
    })),
    ...sombras.map(({ from_id, to_id, veces }) => ({
      from: String(from_id),
      to: String(to_id),
      layer: 'sombra' as const,
      together: veces,
    })),
  ];
}

function graphOf(kept: ReadonlyMap<string, KnowledgeEntity>, links: GraphLink[]): AtlasGraph {
  const neighbours = new Map<string, Set<string>>();
  const degrees = new Map<string, { all: number; strong: number }>();
  for (const { from, to, layer } of links) {
    const isStrong = layer === 'hard' || layer === 'wiki';
    for (const [one, other] of [
      [from, to],
      [to, from],
    ] as const) {
      const known = neighbours.get(one) ?? new Set();
      neighbours.set(one, known.add(other));
      const { all, strong } = degrees.get(one) ?? { all: 0, strong: 0 };
      degrees.set(one, { all: all + 1, strong: strong + Number(isStrong) });
    }
  }
  const nodes = [...kept].flatMap(([id, entity]): GraphNode[] => {
    const degree = degrees.get(id);
    if (!degree) return [];
    const r =
      4.5 + 1.4 * Math.sqrt(entity.occurrence_count ?? 0) + 0.22 * Math.min(degree.strong, 30);
    const name = entity.canonical_name ?? '';
    return [{ id, entity, type: tipoDeEntidad(entity), name, deg: degree.all, r }];
  });
  return { nodes, links, nodeById: new Map(nodes.map((node) => [node.id, node])), neighbours };
}

/** An entity with its neighbours, and what ties them. */
export function focusedOn(graph: AtlasGraph, id: string | null): AtlasGraph {
  if (!id || !graph.nodeById.has(id)) return graph;
  const near = new Set([id, ...(graph.neighbours.get(id) ?? [])]);
  return {
    ...graph,
    nodes: graph.nodes.filter((node) => near.has(node.id)),
    links: graph.links.filter(({ from, to }) => near.has(from) && near.has(to)),
  };
}
