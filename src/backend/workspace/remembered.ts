import {
  readJson,
  readText,
  removeKey,
  removeSessionKey,
  sessionText,
  writeJson,
  writeSessionText,
  writeText,
} from '../../platform/storage';
import type { WorkspaceRecord } from '../../records/workspace';

const SELECTED_KEY = 'selectedWorkspaceId';
/** Unlike the selection, it outlives signing out. */
const LAST_KEY = 'lastWorkspaceId';
const listKey = (userId: string) => `qv_workspaces_${userId}`;

/** Each tab comes back to its own; a new one begins where the person last was. */
export function rememberedAmong<Workspace extends { id: string }>(
  list: readonly Workspace[],
): Workspace | undefined {
  return [sessionText(SELECTED_KEY), readText(SELECTED_KEY), readText(LAST_KEY)]
    .map((id) => list.find((workspace) => workspace.id === id))
    .find(Boolean);
}

export function rememberSelection(id: string | null) {
  if (id === null) {
    removeSessionKey(SELECTED_KEY);
    return forgetSelection();
  }
  writeSessionText(SELECTED_KEY, id);
  writeText(LAST_KEY, id);
  const stored = writeText(SELECTED_KEY, id);
  if (!stored) console.error('❌ Error saving workspace ID to localStorage:', id);
  return stored;
}

/** The tab's own stays: whoever signs in again there goes on where they were. */
export const forgetSelection = () => removeKey(SELECTED_KEY);

/** The list as it last was, so that a returning user sees the workspace at once. */
export function rememberedList(userId: string): [WorkspaceRecord, ...WorkspaceRecord[]] | null {
  const list = readJson(listKey(userId));
  return Array.isArray(list) && list.length > 0 ? (list as [WorkspaceRecord]) : null;
}

export const rememberList = (userId: string, list: WorkspaceRecord[]) =>
  writeJson(listKey(userId), list);
