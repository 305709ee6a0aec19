import { useState } from 'react';
import { removeKey, storedTexts, writeJson } from '../../platform/storage';
import { toggled } from '../../records/toggled';

type Section = 'recaps' | 'clips';

/** The groups that are folded, the same in every workspace. */
export function useFoldedGroups(section: Section) {
  const key = `qv_${section}_nav_collapsed`;
  const [folded, setFolded] = useState(() => storedTexts(key));
  const toggle = (group: string) => {
    const next = toggled(folded, group);
    setFolded(next);
    writeJson(key, next);
  };
  return [folded, toggle] as const;
}

/** The facets that a workspace doesn't show. */
export function useHiddenFacets(section: Section, workspaceId: string) {
  const key = `qv_${section}_nav_hidden_${workspaceId}`;
  const [hidden, setHidden] = useState(() => storedTexts(key));
  return {
    hidden,
    toggle(facet: string) {
      const next = toggled(hidden, facet);
      setHidden(next);
      writeJson(key, next);
    },
    showAll() {
      setHidden([]);
      removeKey(key);
    },
  };
}
