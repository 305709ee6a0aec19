import type { CoeditedType } from '../records/coediting';

/** The texts that this page edits together with others: each by its type and id. */
const open = new Set<string>();

const keyOf = (type: CoeditedType, id: number | string) => `${type}-${id}`;

/**
 * From now on, saves of that text hold what its editor shows, and the backend is told so: to the other
 * editors they are no news. Returns the function that ends it.
 */
export function editTogether(type: CoeditedType, id: number | string): () => void {
  const key = keyOf(type, id);
  open.add(key);
  return () => open.delete(key);
}

/** For a save: which of its fields are such texts. */
export function fromEditors(
  id: number | string,
  fields: object,
  types: Partial<Record<string, CoeditedType>>,
): { from_editor?: CoeditedType[] } {
  const given = Object.keys(fields).flatMap((field) => types[field] ?? []);
  const shown = given.filter((type) => open.has(keyOf(type, id)));
  return shown.length > 0 ? { from_editor: shown } : {};
}
