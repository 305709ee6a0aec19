import type { Document } from '../../records/document';
import { compararNombres } from '../../records/names';

/** What a list of items goes by, and in which direction: as it is stored, too. */
export type SortField = 'alpha' | 'modified';
export type ItemSort = `${SortField}_${'asc' | 'desc'}`;

const SORTS: readonly ItemSort[] = ['modified_desc', 'modified_asc', 'alpha_asc', 'alpha_desc'];

/** Once only the field was stored. */
export const readSort = (stored: string | null): ItemSort =>
  SORTS.find((sort) => sort === stored) ?? (stored === 'alpha' ? 'alpha_asc' : 'modified_desc');

/** Pressing what the list already goes by turns it around. Another field begins with `first`. */
export function nextSort(
  current: ItemSort,
  field: SortField,
  first: 'asc' | 'desc' = 'asc',
): ItemSort {
  const other = first === 'asc' ? 'desc' : 'asc';
  return current === `${field}_${first}` ? `${field}_${other}` : `${field}_${first}`;
}

type Sortable = Pick<Document, 'name' | 'updated_at' | 'created_at'>;

const moment = ({ updated_at, created_at }: Sortable) => updated_at ?? created_at ?? '';

/** Equal ones keep their order. */
export function sorted<Row extends Sortable>(rows: readonly Row[], sort: ItemSort): Row[] {
  const [field, direction] = sort.split('_');
  const turn = direction === 'asc' ? 1 : -1;
  const compare =
    field === 'alpha'
      ? (a: Row, b: Row) => compararNombres(a.name, b.name)
      : (a: Row, b: Row) => Number(moment(a) > moment(b)) - Number(moment(a) < moment(b));
  return rows.toSorted((a, b) => turn * compare(a, b));
}
