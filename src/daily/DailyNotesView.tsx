import { useWorkspace } from '../backend/workspace';
import { preloadEditor } from '../editor';
import { DailyScreen, type DailyScreenProps } from './screen/DailyScreen';

// Every day is one: it comes along with the section.
preloadEditor();

/** The notes of the workspace, one a day. Each workspace has a screen of its own. */
export function DailyNotesView(props: Omit<DailyScreenProps, 'workspaceId'>) {
  const { selectedWorkspaceId } = useWorkspace();
  if (!selectedWorkspaceId) return null;
  return <DailyScreen key={selectedWorkspaceId} workspaceId={selectedWorkspaceId} {...props} />;
}
