import { useCallback, useSyncExternalStore } from 'react';
import { readJson, writeJson } from '../../platform/storage';

const KEY = 'favorite_people';
const listeners = new Set<() => void>();
let favorites = read();

function read(): readonly string[] {
  const stored = readJson(KEY);
  return Array.isArray(stored) ? stored.map(String) : [];
}

/** The people whose tasks come first, by their ids; one list for all workspaces of this device. */
export function useFavoritos(): [readonly string[], toggle: (id: string) => void] {
  const current = useSyncExternalStore(subscribe, () => favorites);
  const toggle = useCallback((id: string) => {
    favorites = favorites.includes(id)
      ? favorites.filter((other) => other !== id)
      : [...favorites, id];
    writeJson(KEY, favorites);
    for (const listener of listeners) listener();
  }, []);
  return [current, toggle];
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
