import type { RowId } from '../../backend/events';
import type { KnownChange } from '../../backend/lists';
import type { Document, DocumentFile } from '../../records/document';

type Listed = { id: RowId };

/** What a change makes of a list, which need not have the item. */
export interface ListChange<Row> extends KnownChange<Row> {
  settle?(rows: Row[]): Row[];
}

const isOne = (id: RowId) => (row: Listed) => String(row.id) === String(id);

/** Fields by the names that the record has for them. */
export function patchRow(id: RowId, patch: object): ListChange<Listed> {
  const having = (fields: object) => (rows: Listed[]) =>
    rows.map((row) => (isOne(id)(row) ? { ...row, ...fields } : row));
  return { apply: having({ ...patch, guardando: true }), settle: having({ guardando: false }) };
}

export const addRow = (id: RowId) => ({
  about: `new ${id}`,
  isIn: (rows: readonly Listed[]) => rows.some(isOne(id)),
});

/** With everything below it, in the case of a document. */
export const removeRow = (id: RowId, ids: ReadonlySet<string>): ListChange<Listed> => ({
  about: addRow(id).about,
  apply: (rows) => rows.filter((row) => !ids.has(String(row.id))),
});

// Files stand with the document that they lie in

export const filesOf = ({ document_files = [] }: Document): DocumentFile[] => document_files;

export const findFile = (documents: readonly Document[], id: RowId): DocumentFile | undefined =>
  documents.flatMap(filesOf).find(isOne(id));

const aboutFile = (id: RowId) => `file ${id}`;

/** The file itself in the document that it now lies in, and in no other. */
export const putFile = (file: DocumentFile): KnownChange<Document> => ({
  about: aboutFile(file.id),
  apply: (documents) => withFile(documents, file),
  isIn(documents) {
    const found = findFile(documents, file.id);
    if (!found) return file.document_id === null;
    return found.document_id === file.document_id && found.file_name === file.file_name;
  },
});

export const patchFile = (id: RowId, patch: Partial<DocumentFile>): KnownChange<Document> => ({
  about: aboutFile(id),
  apply(documents) {
    const file = findFile(documents, id);
    return file ? withFile(documents, { ...file, ...patch }) : documents;
  },
});

export const removeFile = (id: RowId): KnownChange<Document> => ({
  about: aboutFile(id),
  apply: (documents) =>
    documents.map((document) =>
      filesOf(document).some(isOne(id))
        ? { ...document, document_files: filesOf(document).filter((each) => !isOne(id)(each)) }
        : document,
    ),
});

function withFile(documents: Document[], file: DocumentFile): Document[] {
  const isIt = isOne(file.id);
  return documents.map((document) => {
    const files = filesOf(document);
    const isHere = files.some(isIt);
    const belongs = document.id === file.document_id;
    if (!isHere && !belongs) return document;
    const others = files.filter((each) => !isIt(each));
    const document_files = !belongs
      ? others
      : isHere
        ? files.map((each) => (isIt(each) ? file : each))
        : [...files, file];
    return { ...document, document_files };
  });
}
