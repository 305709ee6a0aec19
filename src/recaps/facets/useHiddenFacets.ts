import { useState } from 'react';
import { readJson, removeKey, writeJson } from '../../platform/storage';

const FOLDED = 'qv_recaps_nav_collapsed';

function storedList(key: string): string[] {
  const stored = readJson(key);
  return Array.isArray(stored) ? stored.map(String) : [];
}

const toggled = (list: readonly string[], entry: string) =>
  list.includes(entry) ? list.filter((each) => each !== entry) : [...list, entry];

/** The groups that are folded, the same in every workspace. */
export function useFoldedGroups() {
  const [folded, setFolded] = useState(() => storedList(FOLDED));
  const toggle = (group: string) => {
    const next = toggled(folded, group);
    setFolded(next);
    writeJson(FOLDED, next);
  };
  return [folded, toggle] as const;
}

/** The facets that a workspace doesn't show. */
export function useHiddenFacets(workspaceId: string) {
  const key = `qv_recaps_nav_hidden_${workspaceId}`;
  const [hidden, setHidden] = useState(() => storedList(key));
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
