import { useEffect } from 'react';
import { useAuth } from '../session';
import { joinWorkspaceFeed } from './changeFeed';

/** Runs the change feed of one workspace. It joins again with every renewed token. */
export function useWorkspaceChanges(workspaceId: string | null, onBreak: () => void) {
  const { getToken } = useAuth();

  useEffect(() => {
    if (!workspaceId) return;
    return joinWorkspaceFeed(workspaceId, getToken(), onBreak);
  }, [workspaceId, getToken, onBreak]);
}
