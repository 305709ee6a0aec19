import type { ItemRef } from '../items/changes';
import type { DocumentFile } from '../records/document';

export { type ItemRef, keyOf, refOf } from '../items/changes';

/** As much of an item as it takes to open it. */
export interface ItemToOpen extends ItemRef {
  name?: string;
  /** Of a stored file: its record. */
  file?: DocumentFile;
}
