import { useEffect } from 'react';
import { useWorkspace } from '../../backend/workspace';
import { fetchEditorSoon } from '../../editor';
import { traducir } from '../../i18n';
import { RecapsScreen, type RecapsScreenProps } from './RecapsScreen';
import styles from './RecapsScreen.module.css';

/** The recaps of the workspace. Each workspace has a screen of its own. */
export function RecapsSection(props: Omit<RecapsScreenProps, 'workspaceId'>) {
  const { selectedWorkspaceId, listState } = useWorkspace();
  useEffect(fetchEditorSoon, []);
  if (!selectedWorkspaceId) {
    if (listState !== 'known') return null;
    return (
      <div className={styles.frame}>
        <p className={styles.missing}>{traducir('Select a workspace to begin')}</p>
      </div>
    );
  }
  return <RecapsScreen key={selectedWorkspaceId} workspaceId={selectedWorkspaceId} {...props} />;
}
