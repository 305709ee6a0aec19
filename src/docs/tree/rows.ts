import { filesOf } from '../../items/changes';
import { CONCEPT_KIND_OF, type Referable, referenceTo } from '../../items/references';
import { sorted } from '../../items/sorting/sorting';
import type { Artifact } from '../../records/artifact';
import { clipDisplayTitle, type WebClip } from '../../records/clip';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { searchBy } from '../../records/search';
import type { DraggedConcept } from '../../ui/drag';
import type { DocsLists, DocsTreeState } from '../contexts';
import { type ItemToOpen, keyOf } from '../items';

/** An item with the record that its list has of it. */
export type TreeItem =
  Referable | { type: 'clip'; record: WebClip } | { type: 'artifact'; record: Artifact };

export type TreeRow = TreeItem & {
  /** See `keyOf`. */
  key: string;
  depth: number;
  /** Null where nothing lies in it. */
  isExpanded: boolean | null;
};

export function itemOf(item: TreeItem): ItemToOpen {
  const { type, record } = item;
  const { id } = record;
  return { type, id, name: nameOfItem(item), ...(type === 'file' && { file: record }) };
}

export function nameOfItem({ type, record }: TreeItem): string {
  if (type === 'file') return record.file_name;
  return type === 'clip' ? clipDisplayTitle(record) : record.name;
}

/** The document that an item lies in. */
export const parentOfItem = ({ type, record }: TreeItem): number | null =>
  type === 'file' || type === 'artifact' ? record.document_id : (record.parent_document_id ?? null);

/** How the rest of the application knows it while it is dragged, or filed under an entity. */
export function conceptOfItem(item: TreeItem): Pick<DraggedConcept, 'tipo' | 'id' | 'titulo'> {
  const { type, record } = item;
  if (type !== 'clip' && type !== 'artifact') return referenceTo(item).concept;
  return { tipo: CONCEPT_KIND_OF[type], id: record.id, titulo: nameOfItem(item) };
}

type Lists = Pick<
  DocsLists,
  'documents' | 'docMeetings' | 'docCanvases' | 'docClips' | 'docArtifacts'
>;
type Look = Pick<DocsTreeState, 'docSort' | 'expandedDocIds' | 'searchQuery'>;

/**
 * The rows of the tree as they stand one below the other: under each document the ones in it, and then its
 * recaps, canvases, clips, files and artifacts. A search leaves out documents alone.
 */
export function buildDocTree(
  lists: Lists,
  { docSort, expandedDocIds, searchQuery }: Look,
): TreeRow[] {
  const found = lists.documents.filter(byName(searchQuery));
  const tree = documentTree(sorted(found, docSort));
  const recapsIn = byParent(lists.docMeetings, parentOf);
  const canvasesIn = byParent(lists.docCanvases, parentOf);
  const clipsIn = byParent(lists.docClips, parentOf);
  const artifactsIn = byParent(lists.docArtifacts, ({ document_id }) => document_id);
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
      ...(clipsIn.get(id) ?? []).map((record) => ({ type: 'clip' as const, record })),
      ...filesOf(document).map((record) => ({ type: 'file' as const, record })),
      ...(artifactsIn.get(id) ?? []).map((record) => ({ type: 'artifact' as const, record })),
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

const byName = searchBy<Document>(({ name }) => [name]);

const parentOf = (row: { parent_document_id: number | null }) => row.parent_document_id;

function byParent<Row>(rows: readonly Row[], parent: (row: Row) => number | null) {
  const found = new Map<number, Row[]>();
  for (const row of rows) {
    const id = parent(row);
    if (id === null) continue;
    const siblings = found.get(id);
    if (siblings) siblings.push(row);
    else found.set(id, [row]);
  }
  return found;
}
