import type { Referable } from '../../items/references';
import { sorted } from '../../items/sorting/sorting';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { plegar } from '../../records/search';
import type { DocsLists, DocsTreeState } from '../contexts';
import { type ItemToOpen, keyOf } from '../items';
import { filesOf } from '../lists/changes';

/** An item with the record that its list has of it. */
export type TreeItem = Referable;

export type TreeRow = TreeItem & {
  /** See `keyOf`. */
  key: string;
  depth: number;
  /** Null where nothing lies in it. */
  isExpanded: boolean | null;
};

export function itemOf({ type, record }: TreeItem): ItemToOpen {
  const { id } = record;
  return type === 'file'
    ? { type, id, name: record.file_name, file: record }
    : { type, id, name: record.name };
}

type Lists = Pick<DocsLists, 'documents' | 'docMeetings' | 'docCanvases'>;
type Look = Pick<DocsTreeState, 'docSort' | 'expandedDocIds' | 'searchQuery'>;

/**
 * The rows of the tree as they stand one below the other: under each document the ones in it, and then its
 * recaps, canvases and files. A search leaves out documents alone.
 */
export function buildDocTree(
  lists: Lists,
  { docSort, expandedDocIds, searchQuery }: Look,
): TreeRow[] {
  const wanted = plegar(searchQuery.trim());
  const found = lists.documents.filter(({ name }) => plegar(name ?? '').includes(wanted));
  const tree = documentTree(sorted(found, docSort));
  const recapsIn = byParent(lists.docMeetings);
  const canvasesIn = byParent(lists.docCanvases);
  const rows: TreeRow[] = [];

  function add(item: TreeItem, depth: number, isExpanded: boolean | null = null) {
    rows.push({ ...item, key: keyOf({ type: item.type, id: item.record.id }), depth, isExpanded });
  }
  function addDocument(document: Document, depth: number) {
    const { id } = document;
    const below = tree.children(id);
    const items: TreeItem[] = [
      ...(recapsIn.get(id) ?? []).map((record) => ({ type: 'recap' as const, record })),
      ...(canvasesIn.get(id) ?? []).map((record) => ({ type: 'canvas' as const, record })),
      ...filesOf(document).map((record) => ({ type: 'file' as const, record })),
    ];
    const isEmpty = below.length + items.length === 0;
    const isExpanded = expandedDocIds.has(id);
    add({ type: 'document', record: document }, depth, isEmpty ? null : isExpanded);
    if (!isExpanded) return;
    for (const child of below) addDocument(child, depth + 1);
    for (const item of items) add(item, depth + 1);
  }
  for (const document of tree.children(null)) addDocument(document, 0);
  return rows;
}

function byParent<Row extends { parent_document_id: number | null }>(rows: readonly Row[]) {
  const found = new Map<number, Row[]>();
  for (const row of rows) {
    if (row.parent_document_id === null) continue;
    const siblings = found.get(row.parent_document_id);
    if (siblings) siblings.push(row);
    else found.set(row.parent_document_id, [row]);
  }
  return found;
}
