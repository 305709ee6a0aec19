import { filesOf, findFile } from '../../items/changes';
import { clipDisplayTitle } from '../../records/clip';
import type { Document } from '../../records/document';
import type { DocsLists } from '../contexts';
import type { ItemRef, ItemToOpen } from '../items';

type Lists = Pick<
  DocsLists,
  'documents' | 'docMeetings' | 'docCanvases' | 'docClips' | 'docArtifacts'
>;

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
    case 'clip': {
      const clip = lists.docClips.find(isIt);
      return clip && clipDisplayTitle(clip);
    }
    case 'artifact':
      return lists.docArtifacts.find(isIt)?.name;
  }
}

/** The document of this number, where something can be put into it. */
export const findHolder = (
  documents: readonly Document[],
  id: number | null,
): Document | undefined =>
  documents.find(
    (document) => document.id === id && !(document.shared && document.shared_permission === 'view'),
  );

/** An item as the lists have it now, or undefined where it is gone. */
export function findItem(lists: Lists, ref: ItemRef): ItemToOpen | undefined {
  const name = nameIn(lists, ref);
  if (name === undefined) return undefined;
  return { ...ref, name, ...(ref.type === 'file' && { file: findFile(lists.documents, ref.id) }) };
}
