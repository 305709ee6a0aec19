import { LogOut } from 'lucide-react';
import { useAuth } from '../backend/session';
import { useWorkspace } from '../backend/workspace';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import { Logo } from '../ui/Logo';
import { useTheme } from '../ui/theme';
import { Members } from './Members';
import styles from './Workspace.module.css';
import { WorkspaceSwitch } from './WorkspaceSwitch';

/** The selected workspace, who is in it, and the way to the others. */
export default function Workspace() {
  const { user, logout } = useAuth();
  const { isDark } = useTheme();
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  const selected = userWorkspaces.find(({ id }) => id === selectedWorkspaceId);

  return (
    <div className={styles.screen}>
      <header className={styles.bar}>
        <Logo size="sm" dark={isDark} />
        <span className={styles.account}>{user?.email}</span>
        <Button size="sm" icon={<LogOut size={14} aria-hidden="true" />} onClick={logout}>
          {traducir('Cerrar sesión')}
        </Button>
      </header>
      <div className={styles.body}>
        {userWorkspaces.length > 1 && <WorkspaceSwitch />}
        {selected && (
          <main className={styles.main}>
            <h1 className={styles.name}>{selected.name}</h1>
            <Members key={selected.id} workspaceId={selected.id} />
          </main>
        )}
      </div>
    </div>
  );
}
