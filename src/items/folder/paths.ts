import { traducir } from '../../i18n';
import type { DocumentTree } from '../../records/documentTree';

export const nombreDeDocumento = ({ name }: { name: string }) => name || traducir('Sin título');

const ANCESTORS_SHOWN = 3;

/** The names on the way to a document, at most three of them before its own: "Clientes › Acme › Contrato" */
export const documentPathLabel = <Doc extends { name: string }>(
  tree: DocumentTree<Doc>,
  id: number | string,
): string => joined(tree.path(id).slice(-1 - ANCESTORS_SHOWN));

/** The same without the document's own name: empty at the top. */
export const folderPathLabel = <Doc extends { name: string }>(
  tree: DocumentTree<Doc>,
  id: number | string,
): string => joined(tree.path(id).slice(0, -1).slice(-ANCESTORS_SHOWN));

const joined = (documents: readonly { name: string }[]) =>
  documents.map(nombreDeDocumento).join(' › ');
