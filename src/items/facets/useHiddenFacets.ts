import { useState } from 'react';
import { readJson, removeKey, writeJson } from '../../platform/storage';

type Section = 'recaps' | 'clips';

function storedList(key: string): string[] {
  const stored = readJson(key);
  return Array.isArray(stored) ? stored.map(String) : [];
}

const toggled = (list: readonly string[], entry: string) =>
  list.includes(entry) ? list.filter((each) => each !== entry) : [...list, entry];

/** The groups that are folded, the same in every workspace. */
export function useFoldedGroups(section: Section) {
  const key = `qv_${section}_nav_collapsed`;
  const [folded, setFolded] = useState(() => storedList(key));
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
