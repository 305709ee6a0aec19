import type { CoeditedType } from '../records/coediting';

/** The texts that this page edits together with others, by type and id: in how many editors, or their last saves. */
const open = new Map<string, number>();

const keyOf = (type: CoeditedType, id: number | string) => `${type}-${id}`;

/**
 * From now on, what is saved as typed in that text is what its editor shows, and the backend is told so: to the other
 * editors it is no news. Returns the function that ends it.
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

export interface FromEditor {
  from_editor?: CoeditedType[];
}

/**
 * For a save of what is typed: which of its fields are such texts. Whatever else writes a text, such as a picture that
 * was read, says nothing of the kind, also where the same page has it open: its editor has still to hear of that.
 */
export function fromEditors(
  id: number | string,
  fields: object,
  types: Partial<Record<string, CoeditedType>>,
): FromEditor {
  const given = Object.keys(fields).flatMap((field) => types[field] ?? []);
  const shown = given.filter((type) => open.get(keyOf(type, id)));
  return shown.length > 0 ? { from_editor: shown } : {};
}
