import { createExtension } from '@blocknote/core';
import type { KnowledgeEntity } from '../../records/entity';
import type { Slot } from '../slots';

export interface KbAutocomplete extends Slot {
  setEntities(entities: readonly KnowledgeEntity[]): void;
  setEditable(editable: boolean): void;
}

/** Names of the atlas complete themselves at the cursor. */
export function kbAutocomplete(): KbAutocomplete {
  return {
    extension: createExtension({ key: 'kbAutocomplete' }),
    setEntities() {},
    setEditable() {},
  };
}
