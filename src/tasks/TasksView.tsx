import { useWorkspace } from '../backend/workspace';
import type { Alcance } from '../taskPieces/scope';
import { TasksScreen } from './screen/TasksScreen';

interface TasksViewProps {
  onNavigateToAtlasEntity: (name: string) => void;
  onNavigateToDailyNote: (date: string) => void;
  /** Limits the screen to one project or workstream. */
  alcance?: Alcance | null;
}

/** The tasks of the workspace. Each workspace, and each scope, has a screen of its own. */
export function TasksView({
  onNavigateToAtlasEntity,
  onNavigateToDailyNote,
  alcance = null,
}: TasksViewProps) {
  const { selectedWorkspaceId } = useWorkspace();
  if (!selectedWorkspaceId) return null;
  return (
    <TasksScreen
      key={`${selectedWorkspaceId} ${alcance?.clave ?? ''}`}
      workspaceId={selectedWorkspaceId}
      alcance={alcance}
      abrirEntidad={onNavigateToAtlasEntity}
      abrirDia={onNavigateToDailyNote}
    />
  );
}
