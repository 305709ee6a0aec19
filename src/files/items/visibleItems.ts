import { compararNombres } from '../../records/names';
import { searchBy } from '../../records/search';
import type { FilesItem, StoredFile } from './items';
import { folderOf, nameOf } from './items';
import { type RowKind, rowKind } from './rowKind';

/** All that there is, or what lies in no document, or in one. */
export type View = 'all' | 'unorganized' | number;

export type SortKey = 'name' | 'date' | 'size';
export interface Sort {
  key: SortKey;
  isDown: boolean;
}

/** The open document is listed beside what lies in it; the others below it are in the tree. */
function isIn(item: FilesItem, view: View): boolean {
  if (view === 'all') return true;
  if (item.type === 'document') return item.record.id === view;
  return folderOf(item) === (view === 'unorganized' ? null : view);
}

/** Those on their way that the server doesn't list yet. */
export function stillUploading(
  placeholders: readonly StoredFile[],
  stored: readonly StoredFile[],
): StoredFile[] {
  const placeOf = ({ file_name, document_id }: StoredFile) => `${document_id ?? ''}/${file_name}`;
  const there = new Set(stored.map(placeOf));
  return placeholders.filter((file) => !there.has(placeOf(file)));
}

function dateOf({ type, record }: FilesItem): string {
  if (type === 'recap') return record.date || record.updated_at || record.created_at || '';
  if (type === 'clip' || type === 'file') return record.created_at ?? '';
  return record.updated_at || record.created_at || '';
}

const sizeOf = ({ type, record }: FilesItem) => (type === 'file' ? (record.file_size ?? 0) : 0);

const itemsNamed = searchBy<FilesItem>((item) => [nameOf(item)]);

/** What the open view lists, in its order. Equal ones keep the one that they came in. */
export function visibleItems(
  items: readonly FilesItem[],
  { view, search, sort }: { view: View; search: string; sort: Sort },
): FilesItem[] {
  const isFound = itemsNamed(search);
  const turn = sort.isDown ? -1 : 1;
  const rows = items
    .filter((item) => isIn(item, view) && isFound(item))
    .map((item) => ({ item, name: nameOf(item), date: dateOf(item), size: sizeOf(item) }));
  type Row = (typeof rows)[number];
  const byName = (a: Row, b: Row) => compararNombres(a.name, b.name);
  const compare = {
    name: (a: Row, b: Row) => turn * byName(a, b),
    size: (a: Row, b: Row) => turn * (a.size - b.size) || byName(a, b),
    date: (a: Row, b: Row) => turn * (Number(a.date > b.date) - Number(a.date < b.date)),
  }[sort.key];
  return rows.sort(compare).map(({ item }) => item);
}

export function countKinds(items: readonly FilesItem[]): Map<RowKind, number> {
  const counts = new Map<RowKind, number>();
  for (const item of items) {
    const kind = rowKind(item);
    counts.set(kind, (counts.get(kind) ?? 0) + 1);
  }
  return counts;
}
