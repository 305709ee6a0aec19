import { useSyncExternalStore } from 'react';
import { createSignal } from '../../platform/signal';
import type { ReferenceKind } from './references';

/**
 * What exists in the open workspace and how it is called now, for everything that shows a reference.
 * Ids are texts. An empty set of ids means that those items aren't known yet.
 */
export interface RefRegistry {
  workspaceId: string | null;
  docIds: ReadonlySet<string>;
  canvasIds: ReadonlySet<string>;
  recapIds: ReadonlySet<string>;
  docNames: ReadonlyMap<string, string>;
  canvasNames: ReadonlyMap<string, string>;
  recapNames: ReadonlyMap<string, string>;
}

let registry: RefRegistry = {
  workspaceId: null,
  docIds: new Set(),
  canvasIds: new Set(),
  recapIds: new Set(),
  docNames: new Map(),
  canvasNames: new Map(),
  recapNames: new Map(),
};

const changed = createSignal();

/** Replaces what is given, leaves the rest, and has everything that shows a reference drawn again. */
export function setRefRegistry(partial: Partial<RefRegistry>) {
  registry = { ...registry, ...partial };
  changed.tell();
}

/** Returns the function that stops it. */
export const onRefRegistry = changed.listen;

export const useRefRegistry = (): RefRegistry =>
  useSyncExternalStore(onRefRegistry, () => registry);

/**
 * How a reference is called now, and whether what it points to is known to be gone: a text that was shared from
 * another workspace, the third, points to items that aren't known here.
 */
export function lookUpReference(kind: ReferenceKind, id: string, within?: string) {
  const ids = registry[`${kind}Ids`];
  return {
    name: (id && registry[`${kind}Names`].get(id)) || null,
    isDeleted:
      (within ?? registry.workspaceId) === registry.workspaceId &&
      ids.size > 0 &&
      id !== '' &&
      !ids.has(id),
  };
}
