import { useWorkspace } from '../backend/workspace';
import { traducir } from '../i18n';
import styles from './Workspace.module.css';

export function WorkspaceSwitch() {
  const { userWorkspaces, selectedWorkspaceId, switchWorkspace } = useWorkspace();
  return (
    <nav className={styles.switch} aria-label={traducir('Tus workspaces')}>
      {userWorkspaces.map(({ id, name }) => (
        <button
          key={id}
          type="button"
          className={styles.choice}
          aria-current={id === selectedWorkspaceId ? 'true' : undefined}
          onClick={() => switchWorkspace(id)}
        >
          {name}
        </button>
      ))}
    </nav>
  );
}
