import { expect, test } from 'vitest';
import { contextCounts } from './contextCounts';

const doc = (id: number, parent: number | null, files: string[] = []) =>
  ({
    id,
    parent_document_id: parent,
    name: `${id}`,
    document_files: files.map((file_name, index) => ({ id: index, file_name })),
  }) as never;
const inside = (parent_document_id: number) => ({ id: 1, parent_document_id }) as never;

test('what lies at every level below a document counts, and of files those with words', () => {
  const lists = {
    documents: [doc(1, null, ['a.PDF', 'b.png']), doc(2, 1), doc(3, 2, ['c.csv']), doc(4, null)],
    docMeetings: [inside(1), inside(3), inside(4)],
    docCanvases: [inside(2)],
  };
  expect(contextCounts(1, lists)).toEqual({ documentos: 2, recaps: 2, canvas: 1, archivos: 2 });
});
