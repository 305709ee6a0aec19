import { useWorkspace } from '../backend/workspace';
import { DailyScreen } from './screen/DailyScreen';

export interface DailyNotesViewProps {
  /** A day to open. */
  initialScrollDate: string | null;
  onInitialScrollConsumed: () => void;
  /** A line for today's note. */
  appendLine: { texto: string; id: number } | null;
  onAppendLineConsumed: () => void;
  onNavigateToAtlasEntity: (name: string) => void;
}

/** The notes of the workspace, one a day. Each workspace has a screen of its own. */
export function DailyNotesView(props: DailyNotesViewProps) {
  const { selectedWorkspaceId } = useWorkspace();
  if (!selectedWorkspaceId) return null;
  return <DailyScreen key={selectedWorkspaceId} workspaceId={selectedWorkspaceId} {...props} />;
}
