import { filesOf, findFile } from '../../items/changes';
import { FIELDS } from '../../items/fields';
import { clipDisplayTitle } from '../../records/clip';
import type { Document } from '../../records/document';
import type { DocsLists, Parent } from '../contexts';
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

/** Where an item lies now, and in which order among its siblings. */
export function placeIn(lists: Lists, { type, id }: ItemRef): { parent: Parent; order?: number } {
  const rows: readonly object[] = {
    document: lists.documents,
    recap: lists.docMeetings,
    canvas: lists.docCanvases,
    file: lists.documents.flatMap(filesOf),
    clip: lists.docClips,
    artifact: lists.docArtifacts,
  }[type];
  const found = rows.find((row) => 'id' in row && String(row.id) === String(id));
  const { [FIELDS[type].folder]: parent = null, order } = (found ?? {}) as Record<string, number>;
  return { parent, ...(order !== undefined && { order }) };
}

/** The document of this number, where something can be put into it. */
export const findHolder = (
  documents: readonly Document[],
  id: number | null,
): Document | undefined =>
  documents.find(
    (document) => document.id === id && !(document.shared && document.shared_permission === 'view'),
  );

/** Whether something new can be made in it. Who shares a document without its tree shares nothing that is added. */
export const holdsNew = ({ shared, tree_permission }: Document): boolean =>
  !shared || tree_permission === 'edit';

/** Where something new goes that was to lie in this document. */
export const placeOfNew = (documents: readonly Document[], parent: Parent): Parent =>
  documents.some((document) => document.id === parent && !holdsNew(document)) ? null : parent;

/** An item as the lists have it now, or undefined where it is gone. */
export function findItem(lists: Lists, ref: ItemRef): ItemToOpen | undefined {
  const name = nameIn(lists, ref);
  if (name === undefined) return undefined;
  return { ...ref, name, ...(ref.type === 'file' && { file: findFile(lists.documents, ref.id) }) };
}
