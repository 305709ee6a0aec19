import { useEffect } from 'react';
import { rememberedAmong, useWorkspace } from '../../backend/workspace';
import type { WorkspaceRecord } from '../../records/workspace';

/** The workspace that the screen shows: always the provider's own record of it. */
export function useWorkspaceActual(): WorkspaceRecord | null {
  const { userWorkspaces, selectedWorkspaceId, switchWorkspace } = useWorkspace();

  useEffect(() => {
    if (selectedWorkspaceId) return;
    const next = rememberedAmong(userWorkspaces) ?? userWorkspaces[0];
    if (next) switchWorkspace(next.id);
  }, [userWorkspaces, selectedWorkspaceId, switchWorkspace]);

  return userWorkspaces.find(({ id }) => id === selectedWorkspaceId) ?? null;
}
