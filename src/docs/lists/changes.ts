import type { Document, DocumentFile } from '../../records/document';

/** What changes of an item in the tree. */
export type ItemPatch = { name?: string; parent_document_id?: number | null; order?: number };

type Filed = { id: number; name: string; parent_document_id: number | null; order?: number };

const isOne = (id: number | string) => (row: { id: number | string }) =>
  String(row.id) === String(id);

export const patchItem =
  (id: number | string, patch: ItemPatch) =>
  <Row extends Filed>(rows: Row[]): Row[] =>
    rows.map((row) => (isOne(id)(row) ? { ...row, ...patch } : row));

/** Files stand with the document that they lie in. */
export const patchFile =
  (id: number | string, { name, parent_document_id: parent }: ItemPatch) =>
  (documents: Document[]): Document[] => {
    const file = documents.flatMap(filesOf).find(isOne(id));
    if (!file) return documents;
    const changed: DocumentFile = {
      ...file,
      ...(name !== undefined && { file_name: name }),
      ...(parent !== undefined && { document_id: parent }),
    };
    return documents.map((document) => {
      const files = filesOf(document);
      const isHere = files.some(isOne(id));
      const belongs = document.id === changed.document_id;
      if (!isHere && !belongs) return document;
      if (isHere && belongs) {
        return {
          ...document,
          document_files: files.map((each) => (isOne(id)(each) ? changed : each)),
        };
      }
      const others = files.filter((each) => !isOne(id)(each));
      return { ...document, document_files: belongs ? [...others, changed] : others };
    });
  };

export const addFile =
  (file: DocumentFile) =>
  (documents: Document[]): Document[] =>
    documents.map((document) =>
      document.id === file.document_id && !filesOf(document).some(isOne(file.id))
        ? { ...document, document_files: [...filesOf(document), file] }
        : document,
    );

export const filesOf = ({ document_files = [] }: Document): DocumentFile[] => document_files;
