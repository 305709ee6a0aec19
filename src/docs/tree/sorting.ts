/** What the tree goes by, and in which direction: as it is stored, too. */
export type DocSort = `${'alpha' | 'modified'}_${'asc' | 'desc'}`;

const SORTS: readonly DocSort[] = ['modified_desc', 'modified_asc', 'alpha_asc', 'alpha_desc'];

/** Once only the field was stored. */
export const readSort = (stored: string | null): DocSort =>
  SORTS.find((sort) => sort === stored || sort.split('_')[0] === stored) ?? 'modified_desc';

/** Pressing what the tree already goes by turns it around. */
export function nextSort(current: DocSort, field: 'alpha' | 'modified'): DocSort {
  return current === `${field}_asc` ? `${field}_desc` : `${field}_asc`;
}
