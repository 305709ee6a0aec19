import type { KnownChange } from '../../backend/lists';
import { FIELDS } from '../../items/fields';
import type { Document, DocumentFile } from '../../records/document';
import type { ItemRef } from '../items';

type Id = number | string;

/** What changes of an item in the tree. */
export interface ItemPatch {
  name?: string;
  parent_document_id?: number | null;
  order?: number;
}

type Listed = { id: Id };

/** A change of the list that holds an item, whichever that is. */
export interface ItemChange {
  about: string;
  apply: <Row extends Listed>(rows: Row[]) => Row[];
  isIn?: <Row extends Listed>(rows: Row[]) => boolean;
}

const isOne = (id: Id) => (row: { id: Id }) => String(row.id) === String(id);

export function patchItem({ type, id }: ItemRef, patch: ItemPatch): ItemChange {
  const { name, folder } = FIELDS[type];
  const own: Record<string, string> = { name, parent_document_id: folder };
  const fields = Object.entries(patch).map(([key, value]) => [own[key] ?? key, value]);
  return patchRow(id, Object.fromEntries(fields));
}

/** The same by the names that the record itself has for them. */
export function patchRow(id: Id, patch: object): ItemChange {
  const fields = Object.entries(patch);
  return {
    about: `${id} ${Object.keys(patch)}`,
    apply: (rows) => rows.map((row) => (isOne(id)(row) ? { ...row, ...patch } : row)),
    isIn(rows) {
      const row = rows.find(isOne(id));
      return !row || fields.every(([name, value]) => row[name as keyof typeof row] === value);
    },
  };
}

export const addItem = (id: number): Omit<ItemChange, 'apply'> => ({
  about: `new ${id}`,
  isIn: (rows) => rows.some(isOne(id)),
});

/** With everything below it, in the case of a document. */
export const removeItem = (id: Id, ids: ReadonlySet<string>): ItemChange => ({
  about: `${id} gone`,
  apply: (rows) => rows.filter((row) => !ids.has(String(row.id))),
  isIn: (rows) => !rows.some((row) => ids.has(String(row.id))),
});

/** The reading that follows has it again. */
export const restoreItem = (id: Id): ItemChange => ({
  about: `${id} gone`,
  apply: (rows) => rows,
});

// Files stand with the document that they lie in

export const filesOf = ({ document_files = [] }: Document): DocumentFile[] => document_files;

export type FileChange = KnownChange<Document>;

export const findFile = (documents: readonly Document[], id: Id): DocumentFile | undefined =>
  documents.flatMap(filesOf).find(isOne(id));

/** The file itself in the document that it now lies in, and in no other. */
export function putFile(file: DocumentFile): FileChange {
  const isIt = isOne(file.id);
  return {
    about: `file ${file.id}`,
    apply: (documents) =>
      documents.map((document) => {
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
      }),
    isIn(documents) {
      const found = findFile(documents, file.id);
      if (!found) return file.document_id === null;
      return found.document_id === file.document_id && found.file_name === file.file_name;
    },
  };
}

export const removeFile = (id: Id): FileChange => ({
  about: `file ${id}`,
  apply: (documents) =>
    documents.map((document) =>
      filesOf(document).some(isOne(id))
        ? { ...document, document_files: filesOf(document).filter((each) => !isOne(id)(each)) }
        : document,
    ),
  isIn: (documents) => !findFile(documents, id),
});
