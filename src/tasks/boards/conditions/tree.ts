import {
  type CondicionDeTablero,
  esHoja,
  type GrupoDeCondicion,
  type NodoDeCondicion,
  nuevoGrupo,
} from '../../../records/conditions';

/** Beside a node, or as the last one inside a group. */
export type Lugar = 'antes' | 'despues' | 'dentro';

/** Gives every node a chance to be another one, or none, from the root down. */
export function mapearCondiciones(
  conditions: CondicionDeTablero,
  change: (node: NodoDeCondicion) => NodoDeCondicion | null,
): CondicionDeTablero {
  const map = (node: NodoDeCondicion): NodoDeCondicion[] => {
    const changed = change(node);
    if (!changed) return [];
    return [esHoja(changed) ? changed : { ...changed, hijos: changed.hijos.flatMap(map) }];
  };
  const [raiz] = map(conditions.raiz);
  return { ...conditions, raiz: raiz && !esHoja(raiz) ? raiz : nuevoGrupo() };
}

const contieneNodo = (node: NodoDeCondicion, id: string): boolean =>
  node.id === id || (!esHoja(node) && node.hijos.some((child) => contieneNodo(child, id)));

function buscarNodo(tree: NodoDeCondicion, id: string): NodoDeCondicion | null {
  if (tree.id === id) return tree;
  if (esHoja(tree)) return null;
  for (const child of tree.hijos) {
    const found = buscarNodo(child, id);
    if (found) return found;
  }
  return null;
}

/** Takes a node elsewhere; a group can't go into itself. */
export function moverNodo(
  conditions: CondicionDeTablero,
  id: string,
  target: string,
  lugar: Lugar,
): CondicionDeTablero {
  const node = buscarNodo(conditions.raiz, id);
  const isPossible = id !== conditions.raiz.id && contieneNodo(conditions.raiz, target);
  if (!node || !isPossible || contieneNodo(node, target)) return conditions;
  const without = (group: GrupoDeCondicion): GrupoDeCondicion => ({
    ...group,
    hijos: group.hijos
      .filter((child) => child.id !== id)
      .map((child) => (esHoja(child) ? child : without(child))),
  });
  const placed = (group: GrupoDeCondicion): GrupoDeCondicion => {
    const hijos = group.hijos.flatMap((child) => {
      const next = esHoja(child) ? child : placed(child);
      if (child.id !== target || lugar === 'dentro') return [next];
      return lugar === 'antes' ? [node, next] : [next, node];
    });
    const isInside = group.id === target && lugar === 'dentro';
    return { ...group, hijos: isInside ? [...hijos, node] : hijos };
  };
  return { ...conditions, raiz: placed(without(conditions.raiz)) };
}
