import { useCallback, useSyncExternalStore } from 'react';
import { createSignal } from '../../platform/signal';
import { readJson, writeJson } from '../../platform/storage';

const KEY = 'favorite_people';
const changed = createSignal();
let favorites = read();

function read(): readonly string[] {
  const stored = readJson(KEY);
  return Array.isArray(stored) ? stored.map(String) : [];
}

/** The people whose tasks come first, by their ids; one list for all workspaces of this device. */
export function useFavoritos(): [readonly string[], toggle: (id: string) => void] {
  const current = useSyncExternalStore(changed.listen, () => favorites);
  const toggle = useCallback((id: string) => {
    favorites = favorites.includes(id)
      ? favorites.filter((other) => other !== id)
      : [...favorites, id];
    writeJson(KEY, favorites);
    changed.tell();
  }, []);
  return [current, toggle];
}
