import type { CarpetaDeEntidad } from '../../../records/atlas';
import { claveSinAcentos } from '../../../records/names';
import { searchBy } from '../../../records/search';
import { FOLDER_KINDS, type FolderKind, type KindedItem } from '../folder';

/** Of everything in the folder, or of one kind. */
export type KindFilter = 'todo' | FolderKind;

/** What of a folder is shown, the latest first. Subprojects are of no kind. */
export function visibleIn(
  items: readonly KindedItem[],
  subprojects: CarpetaDeEntidad['subproyectos'],
  kind: KindFilter,
  search: string,
) {
  const isFound = byName(search);
  return {
    items: items
      .filter((item) => (kind === 'todo' || item.tipo === kind) && isFound(item))
      .sort((a, b) => (b.fecha ?? '').localeCompare(a.fecha ?? '')),
    subprojects: kind === 'todo' ? subprojects.filter(isFound) : [],
  };
}

const byName = searchBy<{ nombre: string; en?: string | null }>(({ nombre, en }) => [nombre, en]);

/** How many there are of each kind that there is. */
export function countsByKind(items: readonly KindedItem[]): { kind: FolderKind; count: number }[] {
  return FOLDER_KINDS.map((kind) => ({
    kind,
    count: items.filter(({ tipo }) => tipo === kind).length,
  })).filter(({ count }) => count > 0);
}

/** The document that an item lies in, where that says something: not its own name, nor the project's. */
export function placeOf({ nombre, en }: KindedItem, project: string): string | null {
  if (!en) return null;
  const known = [nombre, project].map(claveSinAcentos);
  return known.includes(claveSinAcentos(en)) ? null : en;
}
