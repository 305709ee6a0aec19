import type { Document } from '../../records/document';
import { type DocumentTree, documentTree } from '../../records/documentTree';

export const TIPOS_DE_ITEM = ['document', 'recap', 'canvas', 'clip', 'file', 'artifact'] as const;

export type TipoDeItem = (typeof TIPOS_DE_ITEM)[number];

/** Something that lies in a document, or loose at the top. */
export interface ItemEnCarpeta {
  id: number | string;
  type: TipoDeItem;
  name: string;
  /** Where it lies. A document's own folder is known from the list of documents. */
  parent_document_id?: number | string | null;
}

type Carpeta = Pick<Document, 'id' | 'name' | 'parent_document_id' | 'shared' | 'workspace_id'>;

export interface Destinos {
  /** Where the item can go: not into itself, nor into what others shared, which is theirs to arrange. */
  carpetas: Carpeta[];
  tree: DocumentTree<Carpeta>;
  /** The id of the document in which it lies now. */
  actual: string | null;
}

export function destinosDe(item: ItemEnCarpeta, documents: readonly Carpeta[]): Destinos {
  const isDocument = item.type === 'document';
  const all = documentTree(documents);
  const itself = isDocument ? all.subtree(item.id) : new Set<string>();
  const carpetas = documents.filter(({ id, shared }) => !shared && !itself.has(String(id)));
  const parent = isDocument ? all.get(item.id)?.parent_document_id : item.parent_document_id;
  return {
    carpetas,
    tree: documentTree(carpetas),
    actual: parent === null || parent === undefined || parent === '' ? null : String(parent),
  };
}
