import { createExtension } from '@blocknote/core';
import type { KnowledgeEntity } from '../../records/entity';
import type { Slot } from '../slots';

/** With the one organisation or project that an entity belongs to, shown after its name. */
export type SuffixedEntity = KnowledgeEntity & { _orgSuffix?: string };

export interface KbEntityMark extends Slot {
  setEntities(entities: readonly SuffixedEntity[]): void;
  setDark(isDark: boolean): void;
}

/** Names of the atlas are drawn as pills. */
export function kbEntityMark(): KbEntityMark {
  return { extension: createExtension({ key: 'kbEntityMark' }), setEntities() {}, setDark() {} };
}
