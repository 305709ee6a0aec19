import { useEffect } from 'react';
import { useWorkspace } from '../../backend/workspace';
import { fetchEditorSoon } from '../../editor';
import { RecapsScreen, type RecapsScreenProps } from './RecapsScreen';

/** The recaps of the workspace. Each workspace has a screen of its own. */
export function RecapsSection(props: Omit<RecapsScreenProps, 'workspaceId'>) {
  const { selectedWorkspaceId } = useWorkspace();
  useEffect(fetchEditorSoon, []);
  if (!selectedWorkspaceId) return null;
  return <RecapsScreen key={selectedWorkspaceId} workspaceId={selectedWorkspaceId} {...props} />;
}
