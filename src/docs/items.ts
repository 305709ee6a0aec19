import type { RowId } from '../backend/events';
import type { TipoDeItem } from '../items/folder';
import type { DocumentFile } from '../records/document';

/** Documents, canvases and recaps are numbered apart: only kind and id together name an item. */
export interface ItemRef {
  type: TipoDeItem;
  id: RowId;
}

/** As much of an item as it takes to open it. */
export interface ItemToOpen extends ItemRef {
  name?: string;
  /** Of a stored file: its record. */
  file?: DocumentFile;
}

export const keyOf = ({ type, id }: ItemRef): string => `${type}:${id}`;

export function refOf(key: string): ItemRef {
  const [type = '', id = ''] = key.split(/:(.*)/s);
  return { type: type as TipoDeItem, id: Number(id) || id };
}
