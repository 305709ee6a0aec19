import { useWorkspace } from '../backend/workspace';
import { DailyScreen, type DailyScreenProps } from './screen/DailyScreen';

/** The notes of the workspace, one a day. Each workspace has a screen of its own. */
export function DailyNotesView(props: Omit<DailyScreenProps, 'workspaceId'>) {
  const { selectedWorkspaceId } = useWorkspace();
  if (!selectedWorkspaceId) return null;
  return <DailyScreen key={selectedWorkspaceId} workspaceId={selectedWorkspaceId} {...props} />;
}
