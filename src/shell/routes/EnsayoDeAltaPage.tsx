import { Navigate } from 'react-router';
import { useAccountFlags } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { LoadingScreen } from '../../ui/LoadingScreens';
import { PrimerWorkspacePage } from './pages';

/** An administrator walks through a new user's first steps; nothing is saved. */
export function EnsayoDeAltaPage() {
  const { isAdmin, resolved } = useAccountFlags();
  const { selectedWorkspaceId, userWorkspaces, loading } = useWorkspace();
  if (!resolved || loading) return <LoadingScreen />;
  const workspaceId = selectedWorkspaceId ?? userWorkspaces[0]?.id;
  if (!isAdmin || !workspaceId) return <Navigate to="/workspace" replace />;
  return <PrimerWorkspacePage ensayo={{ workspaceId }} />;
}
