import type { TipoDeItem } from './folder';

/** What the records of each kind call their name, and the document that they lie in. */
export const FIELDS: Record<TipoDeItem, { name: string; folder: string }> = {
  document: { name: 'name', folder: 'parent_document_id' },
  recap: { name: 'name', folder: 'parent_document_id' },
  canvas: { name: 'name', folder: 'parent_document_id' },
  clip: { name: 'title', folder: 'parent_document_id' },
  file: { name: 'file_name', folder: 'document_id' },
  artifact: { name: 'name', folder: 'document_id' },
};
