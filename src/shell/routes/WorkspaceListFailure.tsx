import { useSignOut } from '../../account/useSignOut';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { MessagePage } from '../../ui/MessagePage';

export function WorkspaceListFailure() {
  const signOut = useSignOut();
  const { loadUserWorkspaces } = useWorkspace();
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
