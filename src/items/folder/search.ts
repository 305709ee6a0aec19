import type { DocumentTree } from '../../records/documentTree';
import { compararNombres, normalizarNombre } from '../../records/names';
import { folderPathLabel, nombreDeDocumento } from './paths';

/** The documents that a name finds, each with where it lies. */
export function buscarDocumentos<Doc extends { id: number; name: string }>(
  tree: DocumentTree<Doc>,
  documents: readonly Doc[],
  query: string,
): { doc: Doc; camino: string }[] {
  const wanted = normalizarNombre(query);
  return documents
    .filter((doc) => normalizarNombre(nombreDeDocumento(doc)).includes(wanted))
    .map((doc) => ({ doc, camino: folderPathLabel(tree, doc.id) }));
}

export const porNombre = (a: { name: string }, b: { name: string }): number =>
  compararNombres(nombreDeDocumento(a), nombreDeDocumento(b));
