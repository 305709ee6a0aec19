import { useEffect } from 'react';
import { useAskedSignOut } from '../../account/useSignOut';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { MessagePage } from '../../ui/MessagePage';

const AGAIN_MS = 5_000;

export function WorkspaceListFailure() {
  const signOut = useAskedSignOut();
  const { loadUserWorkspaces } = useWorkspace();
  useEffect(() => {
    const again = setInterval(() => void loadUserWorkspaces({ silencioso: true }), AGAIN_MS);
    return () => clearInterval(again);
  }, [loadUserWorkspaces]);
  return (
    <MessagePage
      title={traducir('No pudimos leer tus workspaces')}
      text={traducir('Revisá tu conexión y probá de nuevo.')}
    >
      <Button variant="primary" onClick={() => void loadUserWorkspaces()}>
        {traducir('Reintentar')}
      </Button>
      <Button variant="quiet" onClick={signOut}>
        {traducir('Cerrar sesión')}
      </Button>
    </MessagePage>
  );
}
