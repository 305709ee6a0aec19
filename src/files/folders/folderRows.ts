import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { compararNombres } from '../../records/names';
import { searchBy } from '../../records/search';

export interface FolderRowOf {
  folder: Document;
  depth: number;
  /** Null where there is nothing in it. */
  isExpanded: boolean | null;
}

/** The rows of the tree, top down. Of what is searched for all folders on the way show, open. */
export function folderRows(
  folders: readonly Document[],
  expanded: ReadonlySet<number>,
  search: string,
): FolderRowOf[] {
  // Old data has folders that lie in themselves.
  const tree = documentTree(
    folders.map((folder) =>
      folder.parent_document_id === folder.id ? { ...folder, parent_document_id: null } : folder,
    ),
  );
  const isSearching = search.trim() !== '';
  const onTheWay = new Set(
    isSearching
      ? folders.filter(byName(search)).flatMap(({ id }) => tree.path(id).map((folder) => folder.id))
      : folders.map(({ id }) => id),
  );
  const rowsIn = (id: number | null, depth: number): FolderRowOf[] =>
    tree
      .children(id)
      .filter((folder) => onTheWay.has(folder.id))
      .sort((a, b) => compararNombres(a.name, b.name))
      .flatMap((folder) => {
        const hasChildren = tree.children(folder.id).some((child) => onTheWay.has(child.id));
        const isOpen = hasChildren && (isSearching || expanded.has(folder.id));
        const row = { folder, depth, isExpanded: hasChildren ? isOpen : null };
        return isOpen ? [row, ...rowsIn(folder.id, depth + 1)] : [row];
      });
  return rowsIn(null, 0);
}

const byName = searchBy<Document>(({ name }) => [name]);
