import { type EntityTypeKey, normalizarTipoDeEntidad } from './entity';
import { isRecord } from './isRecord';

/** Which tasks enter a board. A root without children lets every task of the workspace in. */
export type CondicionDeTablero = { raiz: GrupoDeCondicion };

export type GrupoDeCondicion = { id: string; op: 'all' | 'any'; hijos: NodoDeCondicion[] };

/** Holds for the tasks about one atlas entity; without a `clave` nobody has chosen it yet. */
export type HojaDeCondicion = { id: string; tipo: string | null; clave: string | null };

export type NodoDeCondicion = GrupoDeCondicion | HojaDeCondicion;

/** The kinds of entity that a condition can name, in the order in which they are offered. */
export const TIPOS_DE_CONDICION = ['project', 'person', 'organization', 'tag'] as const;
export type TipoDeCondicion = (typeof TIPOS_DE_CONDICION)[number];

const DE_TIPO: Record<EntityTypeKey, TipoDeCondicion> = {
  person: 'person',
  organization: 'organization',
  project: 'project',
  category: 'tag',
  entity: 'tag',
};

export const tipoDeCondicion = (type: string | null | undefined): TipoDeCondicion =>
  DE_TIPO[normalizarTipoDeEntidad(type)];

// Building a tree

export const esHoja = (node: NodoDeCondicion): node is HojaDeCondicion => !('hijos' in node);

const freshId = () => Math.random().toString(36).slice(2, 12);

export const nuevaHoja = (
  tipo: string | null = null,
  clave: string | null = null,
): HojaDeCondicion => ({ id: freshId(), tipo, clave });

export const nuevoGrupo = (
  op: GrupoDeCondicion['op'] = 'all',
  hijos: NodoDeCondicion[] = [],
): GrupoDeCondicion => ({ id: freshId(), op, hijos });

/** A group inside another one is there to combine in the other way. */
export const opDeSubgrupo = (op: GrupoDeCondicion['op']) => (op === 'all' ? 'any' : 'all');

export const condicionesVacias = (): CondicionDeTablero => ({ raiz: nuevoGrupo() });

// Reading a tree

export function hojasDeCondicion({ raiz }: CondicionDeTablero): HojaDeCondicion[] {
  const leavesOf = (node: NodoDeCondicion): HojaDeCondicion[] =>
    esHoja(node) ? [node] : node.hijos.flatMap(leavesOf);
  return leavesOf(raiz);
}

/** Conditions without an entity don't count: they let everything in. */
export const contarCondiciones = ({ condiciones }: { condiciones: CondicionDeTablero }): number =>
  hojasDeCondicion(condiciones).filter(({ clave }) => clave).length;

/**
 * Whether something about these entities meets the conditions. The server asks the same of its
 * tables: a leaf without an entity and a group without such leaves count for nothing, and where
 * nothing counts, everything enters.
 */
export function cumpleCondiciones(
  { raiz }: CondicionDeTablero,
  entityIds: ReadonlySet<string>,
): boolean {
  const holds = (node: NodoDeCondicion): boolean | null => {
    if (esHoja(node)) return node.clave ? entityIds.has(node.clave) : null;
    const results = node.hijos.map(holds).filter((result) => result !== null);
    if (results.length === 0) return null;
    return node.op === 'any' ? results.includes(true) : !results.includes(false);
  };
  return holds(raiz) ?? true;
}

/**
 * What something new has to be about so that the conditions let it in, out of what is `known`. Null where
 * they name something that is gone: that lets nothing in. Conditions without an entity don't count.
 */
export function caminoPorCondiciones<Entity>(
  { raiz }: CondicionDeTablero,
  known: ReadonlyMap<string, Entity>,
): Entity[] | null {
  const wayThrough = (node: NodoDeCondicion): Entity[] | null => {
    if (esHoja(node)) {
      if (!node.clave) return [];
      const entity = known.get(node.clave);
      return entity === undefined ? null : [entity];
    }
    const ways = node.hijos.map(wayThrough).filter((way) => way === null || way.length > 0);
    const open = ways.filter((way) => way !== null);
    if (node.op === 'any') return open[0] ?? (ways.length > 0 ? null : []);
    return open.length === ways.length ? open.flat() : null;
  };
  return wayThrough(raiz);
}

// Keeping a tree sound

/** Nobody nests so deep; a tree that does would only use up the stack. */
const DEEPEST = 50;

/** A tree out of whatever was stored or received. What can't be a condition is left out. */
export function normalizarCondiciones(stored: unknown): CondicionDeTablero {
  const seen = new Set<string>();
  const idOf = (node: Record<string, unknown>) => {
    const id = typeof node.id === 'string' && !seen.has(node.id) ? node.id : freshId();
    seen.add(id);
    return id;
  };
  const normal = (node: unknown, depth: number): NodoDeCondicion[] => {
    if (!isRecord(node) || depth > DEEPEST) return [];
    const id = idOf(node);
    if (Array.isArray(node.hijos)) return [groupOf(id, node, depth)];
    const clave = node.clave === null || node.clave === undefined ? '' : String(node.clave);
    return [{ id, tipo: typeof node.tipo === 'string' ? node.tipo : null, clave: clave || null }];
  };
  const groupOf = (id: string, node: Record<string, unknown>, depth: number): GrupoDeCondicion => {
    const children: unknown[] = Array.isArray(node.hijos) ? node.hijos : [];
    const op = node.op === 'any' ? 'any' : 'all';
    return { id, op, hijos: children.flatMap((child) => normal(child, depth + 1)) };
  };
  const root = isRecord(stored) && isRecord(stored.raiz) ? stored.raiz : {};
  return { raiz: groupOf(idOf(root), root, 0) };
}

/** Without unset leaves and the groups that only held such. */
export function podarCondiciones(conditions: CondicionDeTablero): CondicionDeTablero {
  const prune = (node: NodoDeCondicion): NodoDeCondicion[] => {
    if (esHoja(node)) return node.clave ? [node] : [];
    const hijos = node.hijos.flatMap(prune);
    return hijos.length > 0 ? [{ ...node, hijos }] : [];
  };
  const [raiz] = prune(conditions.raiz);
  const empty = { ...conditions.raiz, op: 'all' as const, hijos: [] };
  return { ...conditions, raiz: raiz && !esHoja(raiz) ? raiz : empty };
}
