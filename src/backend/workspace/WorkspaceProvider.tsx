import { useQueryClient } from '@tanstack/react-query';
import {
  type ReactNode,
  useCallback,
  useLayoutEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import { seedLists } from '../lists';
import { useAuth } from '../session';
import { documentOperations } from './documentOperations';
import { useVoiceShortcut } from './useVoiceShortcut';
import { useWorkspaceChanges } from './useWorkspaceChanges';
import { WorkspaceContext } from './WorkspaceContext';
import { createWorkspaceStore } from './workspaceStore';

/** Holds the user's workspaces, which one is selected, and its data. */
export function WorkspaceProvider({ children }: { children: ReactNode }) {
  const { user, loading, getToken } = useAuth();
  const [store] = useState(createWorkspaceStore);
  const state = useSyncExternalStore(store.subscribe, store.state);
  const userId = user?.id ?? null;

  // Before the page is painted, so that nobody sees the workspaces of the user before.
  useLayoutEffect(() => {
    store.followSession({ userId, loading, getToken });
  }, [store, userId, loading, getToken]);

  // Before the sections under it ask for the same.
  const client = useQueryClient();
  const { workspaceData } = state;
  useLayoutEffect(() => {
    // With another account, the store has forgotten by now what is still being drawn.
    if (workspaceData && workspaceData === store.state().workspaceData) {
      seedLists(client, workspaceData);
    }
  }, [store, client, workspaceData]);

  const readListAgain = useCallback(
    () => void store.actions.loadUserWorkspaces({ silencioso: true }),
    [store],
  );
  useWorkspaceChanges(state.selectedWorkspaceId, readListAgain);
  useVoiceShortcut(state.selectedWorkspaceId);

  const operations = useMemo(() => ({ ...store.actions, ...documentOperations(store) }), [store]);
  const value = useMemo(() => ({ ...state, ...operations }), [state, operations]);
  return <WorkspaceContext value={value}>{children}</WorkspaceContext>;
}
