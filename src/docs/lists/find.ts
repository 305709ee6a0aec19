import type { DocsLists } from '../contexts';
import type { ItemRef } from '../items';
import { filesOf } from './changes';

type Lists = Pick<DocsLists, 'documents' | 'docMeetings' | 'docCanvases'>;

/** What an item of the tree is called now; undefined where the lists don't have it. */
export function nameIn(lists: Lists, { type, id }: ItemRef): string | undefined {
  const isIt = (row: { id: ItemRef['id'] }) => String(row.id) === String(id);
  switch (type) {
    case 'document':
      return lists.documents.find(isIt)?.name;
    case 'recap':
      return lists.docMeetings.find(isIt)?.name;
    case 'canvas':
      return lists.docCanvases.find(isIt)?.name;
    case 'file':
      return lists.documents.flatMap(filesOf).find(isIt)?.file_name;
    default:
      return undefined;
  }
}
