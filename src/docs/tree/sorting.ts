import type { Document } from '../../records/document';

/** What the tree goes by, and in which direction: as it is stored, too. */
export type DocSort = `${'alpha' | 'modified'}_${'asc' | 'desc'}`;

const SORTS: readonly DocSort[] = ['modified_desc', 'modified_asc', 'alpha_asc', 'alpha_desc'];

/** Once only the field was stored. */
export const readSort = (stored: string | null): DocSort =>
  SORTS.find((sort) => sort === stored) ?? (stored === 'alpha' ? 'alpha_asc' : 'modified_desc');

/** Pressing what the tree already goes by turns it around. */
export function nextSort(current: DocSort, field: 'alpha' | 'modified'): DocSort {
  return current === `${field}_asc` ? `${field}_desc` : `${field}_asc`;
}

type Sortable = Pick<Document, 'name' | 'updated_at' | 'created_at'>;

/** Case and accents don't count. */
const names = new Intl.Collator(undefined, { sensitivity: 'base' });
const moment = ({ updated_at, created_at }: Sortable) => updated_at ?? created_at ?? '';

/** Equal ones keep their order. */
export function sorted<Row extends Sortable>(rows: readonly Row[], sort: DocSort): Row[] {
  const [field, direction] = sort.split('_');
  const turn = direction === 'asc' ? 1 : -1;
  const compare =
    field === 'alpha'
      ? (a: Row, b: Row) => names.compare(a.name ?? '', b.name ?? '')
      : (a: Row, b: Row) => Number(moment(a) > moment(b)) - Number(moment(a) < moment(b));
  return rows.toSorted((a, b) => turn * compare(a, b));
}
