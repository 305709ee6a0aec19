import { useWorkspace } from '../../backend/workspace';
import { ClipsScreen, type ClipsScreenProps } from './ClipsScreen';

/** What the workspace keeps of the web, mail and screens. Each workspace has a screen of its own. */
export function ClipsSection(props: Omit<ClipsScreenProps, 'workspaceId'>) {
  const { selectedWorkspaceId: id } = useWorkspace();
  return id && <ClipsScreen key={id} workspaceId={id} {...props} />;
}
