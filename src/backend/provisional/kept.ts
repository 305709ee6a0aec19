import { readJson, writeJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';
import type { GhostTask, NombresDeRenglon } from '../../records/task';

/** The provisional tasks of a workspace as this device last had them, and what was done to them here since. */
interface Kept {
  tasks: GhostTask[];
  /** Ids of those that were discarded and may still come along once more. */
  dismissed: string[];
  /** By id: what was chosen here for tasks whose note doesn't keep it. */
  names: Record<string, NombresDeRenglon>;
}

const keyOf = (workspaceId: string) => `qv_provisorias_${workspaceId}`;

export function readKept(workspaceId: string): Kept {
  const stored = readJson(keyOf(workspaceId));
  const nothing: Kept = { tasks: [], dismissed: [], names: {} };
  return isRecord(stored) && Array.isArray(stored.tasks) ? { ...nothing, ...stored } : nothing;
}

export function changeKept(workspaceId: string, change: (kept: Kept) => Partial<Kept>): void {
  const kept = readKept(workspaceId);
  writeJson(keyOf(workspaceId), { ...kept, ...change(kept) });
}
