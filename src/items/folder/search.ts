import type { DocumentTree } from '../../records/documentTree';
import { compararNombres } from '../../records/names';
import { searchBy } from '../../records/search';
import { folderPathLabel, nombreDeDocumento } from './paths';

/** The documents that a name finds, each with where it lies. */
export function buscarDocumentos<Doc extends { id: number; name: string }>(
  tree: DocumentTree<Doc>,
  documents: readonly Doc[],
  query: string,
): { doc: Doc; camino: string }[] {
  return documents
    .filter(byName(query))
    .map((doc) => ({ doc, camino: folderPathLabel(tree, doc.id) }));
}

const byName = searchBy<{ name: string }>((doc) => [nombreDeDocumento(doc)]);

export const porNombre = (a: { name: string }, b: { name: string }): number =>
  compararNombres(nombreDeDocumento(a), nombreDeDocumento(b));
