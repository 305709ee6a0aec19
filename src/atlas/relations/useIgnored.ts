import { useState } from 'react';
import { storedTexts, writeJson } from '../../platform/storage';
import type { KnowledgeEntity } from '../../records/entity';

/** The suggestions for an entity that somebody doesn't want to see again on this device. */
export function useIgnored({ id, workspace_id }: KnowledgeEntity) {
  const key = `qv_atlas_ignoradas_${workspace_id ?? ''}_${id}`;
  const [state, setState] = useState(() => ({ key, ids: storedTexts(key) }));
  const ignored = state.key === key ? state.ids : storedTexts(key);
  return {
    isIgnored: (other: KnowledgeEntity) => ignored.includes(String(other.id)),
    ignore(other: KnowledgeEntity) {
      const ids = [...ignored, String(other.id)];
      writeJson(key, ids);
      setState({ key, ids });
    },
  };
}
