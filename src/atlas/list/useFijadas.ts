import { useEffect, useMemo, useRef, useState } from 'react';
import { getWorkspacePrefs, setWorkspacePrefs } from '../../backend/calls/workspaces';
import { serverPreferences } from '../../backend/serverPreferences';
import { useAuth } from '../../backend/session';
import { readJson, writeJson } from '../../platform/storage';
import type { KnowledgeEntity } from '../../records/entity';
import type { AtlasData } from '../contexts';

export const MAX_PINNED = 5;

const KEY = 'atlasFijadas';

const idsIn = (stored: unknown): string[] =>
  Array.isArray(stored) ? stored.map(String).slice(0, MAX_PINNED) : [];

const toggled = (pins: readonly string[], id: string, isPinned: boolean) => {
  const others = pins.filter((other) => other !== id);
  return isPinned && others.length < MAX_PINNED ? [...others, id] : others;
};

/** The entities that somebody keeps at the top of the list, the same on all their devices. */
export function useFijadas(workspaceId: string, { entityById, isFresh }: AtlasData) {
  const { getToken } = useAuth();
  const storageKey = `qv_atlas_fijadas_${workspaceId}`;
  const [pins, setPins] = useState(() => idsIn(readJson(storageKey)));
  /** What was changed here and the server hasn't got yet: each says whether it is pinned. */
  const own = useRef(new Map<string, boolean>());

  const store = useMemo(() => {
    const keep = (next: string[]) => {
      writeJson(storageKey, next);
      setPins(next);
    };
    const server = serverPreferences({
      marca: `qv_atlas_fijadas_sin_enviar_${workspaceId}`,
      traer: () => getWorkspacePrefs(workspaceId, getToken()),
      async enviar(values) {
        await setWorkspacePrefs(workspaceId, values, getToken());
        own.current.clear();
      },
      leer: () => ({ [KEY]: idsIn(readJson(storageKey)) }),
      recibir({ [KEY]: stored }, unsent) {
        if (!Array.isArray(stored)) return;
        // From an earlier visit: this device has the newest list.
        if (unsent.includes(KEY) && own.current.size === 0) return;
        // A pin that was set before the others were known goes with them, and not in their place.
        let next = idsIn(stored);
        for (const [id, isPinned] of own.current) next = toggled(next, id, isPinned);
        keep(next);
      },
    });
    return { keep, server };
  }, [workspaceId, storageKey, getToken]);
  useEffect(() => store.server.empezar(), [store]);

  const fijadas = useMemo(
    () => pins.flatMap((id) => entityById.get(id) ?? []).filter(({ es_yo }) => !es_yo),
    [pins, entityById],
  );
  const isFull = fijadas.length >= MAX_PINNED;
  const onToggleFijada = (entity: KnowledgeEntity) => {
    const id = String(entity.id);
    const isPinned = !pins.includes(id);
    // Those that are gone from the atlas take nobody's place.
    const there = isFresh ? pins.filter((pin) => entityById.has(pin)) : pins;
    if (entity.es_yo || (isPinned && there.length >= MAX_PINNED)) return;
    own.current.set(id, isPinned);
    store.keep(toggled(there, id, isPinned));
    store.server.cambio(KEY);
  };
  return { fijadas, isFull, onToggleFijada };
}
