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
const listKey = (userId: string) => `qv_workspaces_${userId}`;

/** Each tab comes back to its own; a new one begins where the person last was. */
export const rememberedSelection = () => sessionText(SELECTED_KEY) ?? readText(SELECTED_KEY);

export function rememberSelection(id: string | null) {
  if (id === null) {
    removeSessionKey(SELECTED_KEY);
    return removeKey(SELECTED_KEY);
  }
  writeSessionText(SELECTED_KEY, id);
  const stored = writeText(SELECTED_KEY, id);
  if (!stored) console.error('❌ Error saving workspace ID to localStorage:', id);
  return stored;
}

/** The list as it last was, so that a returning user sees the workspace at once. */
export function rememberedList(userId: string): [WorkspaceRecord, ...WorkspaceRecord[]] | null {
  const list = readJson(listKey(userId));
  return Array.isArray(list) && list.length > 0 ? (list as [WorkspaceRecord]) : null;
}

export const rememberList = (userId: string, list: WorkspaceRecord[]) =>
  writeJson(listKey(userId), list);
