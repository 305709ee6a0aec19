import type { CoeditedType } from '../records/coediting';

/** The texts that this page edits together with others, by type and id: in how many editors, or their last saves. */
const open = new Map<string, number>();

const keyOf = (type: CoeditedType, id: number | string) => `${type}-${id}`;

/**
 * From now on, saves of that text hold what its editor shows, and the backend is told so: to the other
 * editors they are no news. Returns the function that ends it.
 */
export function editTogether(type: CoeditedType, id: number | string): () => void {
  const key = keyOf(type, id);
  const add = (count: number) => open.set(key, (open.get(key) ?? 0) + count);
  add(1);
  let isOver = false;
  return () => {
    if (!isOver) add(-1);
    isOver = true;
  };
}

/** For a save: which of its fields are such texts. */
export function fromEditors(
  id: number | string,
  fields: object,
  types: Partial<Record<string, CoeditedType>>,
): { from_editor?: CoeditedType[] } {
  const given = Object.keys(fields).flatMap((field) => types[field] ?? []);
  const shown = given.filter((type) => open.get(keyOf(type, id)));
  return shown.length > 0 ? { from_editor: shown } : {};
}
