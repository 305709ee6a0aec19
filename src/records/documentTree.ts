import type { Document } from './document';

type Id = number | string;
type Node = Pick<Document, 'id' | 'name' | 'parent_document_id'>;

export interface DocumentTree<Doc> {
  get(id: Id): Doc | undefined;
  /** From the top down to a document, itself included; empty for none. */
  path(id: Id | null | undefined): Doc[];
  /** What lies directly in a document; for null, at the top. */
  children(id: Id | null): Doc[];
  /** The ids, as texts, of a document and of everything below it. */
  subtree(id: Id): Set<string>;
}

/**
 * The documents of a list as the tree that they form. Ids are compared as texts. A document whose
 * folder isn't in the list stands at the top, and a ring of old data ends where it began.
 */
export function documentTree<Doc extends Node>(documents: readonly Doc[]): DocumentTree<Doc> {
  const byId = new Map(documents.map((document) => [String(document.id), document]));
  const byParent = new Map<string, Doc[]>();
  for (const document of documents) {
    const parent = String(document.parent_document_id ?? '');
    const place = byId.has(parent) ? parent : '';
    const siblings = byParent.get(place);
    if (siblings) siblings.push(document);
    else byParent.set(place, [document]);
  }
  const children = (id: Id | null) => byParent.get(String(id ?? '')) ?? [];

  return {
    get: (id) => byId.get(String(id)),
    children,
    path(id) {
      const path = new Set<Doc>();
      let document = byId.get(String(id ?? ''));
      while (document && !path.has(document)) {
        path.add(document);
        document = byId.get(String(document.parent_document_id ?? ''));
      }
      return [...path].reverse();
    },
    subtree(id) {
      const found = new Set([String(id)]);
      for (const each of found) for (const child of children(each)) found.add(String(child.id));
      return found;
    },
  };
}
