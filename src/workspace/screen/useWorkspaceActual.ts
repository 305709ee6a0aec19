import { useEffect } from 'react';
import { useWorkspace } from '../../backend/workspace';
import { readText, writeText } from '../../platform/storage';
import type { WorkspaceRecord } from '../../records/workspace';

const LAST_KEY = 'lastWorkspaceId';

/** The workspace that the screen shows: always the provider's own record of it. */
export function useWorkspaceActual(): WorkspaceRecord | null {
  const { userWorkspaces, selectedWorkspaceId, switchWorkspace } = useWorkspace();

  useEffect(() => {
    if (selectedWorkspaceId) {
      writeText(LAST_KEY, selectedWorkspaceId);
      return;
    }
    const last = readText(LAST_KEY);
    const next = userWorkspaces.find(({ id }) => id === last) ?? userWorkspaces[0];
    if (next) switchWorkspace(next.id);
  }, [userWorkspaces, selectedWorkspaceId, switchWorkspace]);

  return userWorkspaces.find(({ id }) => id === selectedWorkspaceId) ?? null;
}
