import { traducir } from '../../i18n';
import type { Document } from '../../records/document';
import type { ArbolVisto } from '../../records/sharing';
import type { TipoDeItem } from '../folder/destinations';

/** A document as it lies in others: from the top down to itself. */
export type Path = readonly Pick<Document, 'id' | 'workspace_id' | 'shared' | 'tree_permission'>[];

/** Through which documents of a path others see what lies at its end, the nearest last, and who they are. */
export function seenThrough(
  trees: readonly ArbolVisto[],
  path: Path,
  type: TipoDeItem,
): { tree: ArbolVisto; quienes: string[] }[] {
  const last = path.at(-1);
  return path.flatMap(({ id }) => {
    const tree = trees.find((each) => each.id === id);
    if (!tree) return [];
    const quienes = [
      // A public page shows the documents of a tree, and nothing else that lies in it.
      ...(type === 'document' && tree.es_publico
        ? [
            traducir('cualquiera con el enlace de «{{nombre}}»', {
              nombre: tree.name || traducir('Sin título'),
            }),
          ]
        : []),
      ...tree.quienes,
      // Files belong to the document itself.
      ...(type === 'file' && id === last?.id ? tree.quienes_sin_arbol : []),
    ];
    return quienes.length > 0 ? [{ tree, quienes }] : [];
  });
}

/** Each of them once. */
export const quienesVen = (
  trees: readonly ArbolVisto[],
  path: Path,
  type: TipoDeItem,
): string[] => [...new Set(seenThrough(trees, path, type).flatMap(({ quienes }) => quienes))];
