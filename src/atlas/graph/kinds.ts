import { traducir } from '../../i18n';
import type { RelationType } from '../../records/atlas';
import type { EntityTypeKey } from '../../records/entity';

/** What ties two entities in the graph: somebody saved it, or it was found. */
export type AtlasEdgeKind = 'sombra' | 'near' | 'wiki' | 'hard';

interface EdgeLook {
  /** The width of its line, in pixels. */
  width: number;
  alpha: number;
  dash: readonly number[];
  /** How far apart it leaves its ends, and how strongly it pulls. */
  rest: number;
  stiff: number;
}

export const ATLAS_EDGE_KINDS: Record<AtlasEdgeKind, EdgeLook> = {
  sombra: { width: 0.8, alpha: 0.35, dash: [1, 3], rest: 170, stiff: 0.014 },
  near: { width: 0.7, alpha: 0.3, dash: [2, 4], rest: 205, stiff: 0.01 },
  wiki: { width: 1.15, alpha: 0.5, dash: [5, 4], rest: 150, stiff: 0.022 },
  hard: { width: 1.9, alpha: 0.92, dash: [], rest: 92, stiff: 0.055 },
};

/** The strongest are drawn last, over the others. */
export const ATLAS_EDGE_ORDER = ['sombra', 'near', 'wiki', 'hard'] as const;
export const STRONGEST_FIRST = ATLAS_EDGE_ORDER.toReversed();

export const edgeLabel = (kind: AtlasEdgeKind): string =>
  ({
    sombra: traducir('Nombrada junto a'),
    near: traducir('Afinidad semántica'),
    wiki: traducir('Link del wiki'),
    hard: traducir('Relación cargada'),
  })[kind];

interface RelationLook {
  color: string;
  label: string;
  dash?: readonly number[];
}

/** How each saved relation is drawn and called. */
export const relationLook = (type: RelationType): RelationLook =>
  ({
    hierarchy: { color: '#8391a2', label: traducir('es parte de') },
    client: { color: '#c98000', label: traducir('cliente') },
    partner: { color: '#9951ff', label: traducir('socio'), dash: [7, 4] },
    team: { color: '#3590ff', label: traducir('Equipo').toLowerCase() },
    subarea: { color: '#00a46e', label: traducir('Subárea').toLowerCase(), dash: [7, 4] },
    area: { color: '#00a46e', label: traducir('Área').toLowerCase() },
    org: { color: '#c98000', label: traducir('Organización').toLowerCase(), dash: [7, 4] },
    holding: { color: '#d6337f', label: 'holding' },
  })[type];

/** The outline of each type, and how large its icon is in it. */
export const NODE_SHAPES: Record<EntityTypeKey, { shape: NodeShape; icon: number }> = {
  person: { shape: 'circle', icon: 1.2 },
  organization: { shape: 'square', icon: 1.15 },
  project: { shape: 'hexagon', icon: 1.15 },
  category: { shape: 'diamond', icon: 1.05 },
  entity: { shape: 'ring', icon: 1.1 },
};

export type NodeShape = 'ring' | 'circle' | 'square' | 'diamond' | 'hexagon';
