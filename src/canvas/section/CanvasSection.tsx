import { useWorkspace } from '../../backend/workspace';
import { CanvasScreen, type CanvasScreenProps } from './CanvasScreen';

/** The boards of the workspace. Each workspace has a screen of its own. */
export function CanvasSection(props: Omit<CanvasScreenProps, 'workspaceId'>) {
  const { selectedWorkspaceId: id } = useWorkspace();
  return id && <CanvasScreen key={id} workspaceId={id} {...props} />;
}
