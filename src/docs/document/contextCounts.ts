import { filesOf } from '../../items/changes';
import type { DocumentFile } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import type { DocsLists } from '../contexts';

const READABLE_NAME = /\.(?:pdf|docx|xlsx|xls|csv)$/i;
const READABLE_TYPE =
  /^(?:text\/csv|application\/(?:pdf|vnd\.ms-excel|vnd\.openxmlformats-officedocument\.(?:wordprocessingml\.document|spreadsheetml\.sheet)))$/;

const isReadable = ({ file_name, mime_type }: DocumentFile) =>
  READABLE_NAME.test(file_name) || READABLE_TYPE.test(mime_type ?? '');

/** How much lies in a document and below it that a text could be written from. */
export function contextCounts(
  id: number,
  {
    documents,
    docMeetings,
    docCanvases,
  }: Pick<DocsLists, 'documents' | 'docMeetings' | 'docCanvases'>,
) {
  const ids = documentTree(documents).subtree(id);
  const isIn = (item: { parent_document_id: number | null }) =>
    ids.has(String(item.parent_document_id));
  return {
    documentos: ids.size - 1,
    recaps: docMeetings.filter(isIn).length,
    canvas: docCanvases.filter(isIn).length,
    archivos: documents
      .filter((document) => ids.has(String(document.id)))
      .flatMap(filesOf)
      .filter(isReadable).length,
  };
}
