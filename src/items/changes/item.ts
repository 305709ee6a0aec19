import type { RowId } from '../../backend/events';
import type { TipoDeItem } from '../folder';

/** Documents, canvases and recaps are numbered apart: only kind and id together name an item. */
export interface ItemRef {
  type: TipoDeItem;
  id: RowId;
}

export const keyOf = ({ type, id }: ItemRef): string => `${type}:${id}`;

export function refOf(key: string): ItemRef {
  const [type = '', id = ''] = key.split(/:(.*)/s);
  return { type: type as TipoDeItem, id: Number(id) || id };
}
