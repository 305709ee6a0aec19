import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { LoadingScreen } from '../../ui/LoadingScreens';
import { PrimerWorkspacePage, Workspace } from './pages';
import { WorkspaceListFailure } from './WorkspaceListFailure';

/** Only a list that was read and is empty means that the person has no workspace yet. */
export function RutaDelWorkspace() {
  const { user, loading: sessionLoading } = useAuth();
  const { userWorkspaces, listState, loading } = useWorkspace();
  if (sessionLoading || loading || !user) return <LoadingScreen />;
  if (userWorkspaces.length > 0) return <Workspace />;
  if (listState === 'failed') return <WorkspaceListFailure />;
  return listState === 'known' ? <PrimerWorkspacePage /> : <LoadingScreen />;
}
