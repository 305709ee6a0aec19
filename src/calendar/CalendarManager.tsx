import { useMayIn, useWorkspace } from '../backend/workspace';
import type { Alcance } from '../taskPieces/scope';
import { TasksElsewhere } from '../tasks/elsewhere';
import type { CalendarHost } from './contexts';
import { CalendarScreen } from './screen/CalendarScreen';

interface CalendarManagerProps extends Omit<CalendarHost, 'workspaceId' | 'alcance' | 'mayWrite'> {
  /** A moment to show; a new object asks anew. */
  gotoTarget?: { ts: number } | null;
  /** Limits the calendar to one project or workstream. */
  alcance?: Alcance | null;
}

/** The calendar of the workspace. Each workspace, and each scope, has a screen of its own. */
export function CalendarManager({
  gotoTarget = null,
  alcance = null,
  ...host
}: CalendarManagerProps) {
  const { selectedWorkspaceId: workspaceId } = useWorkspace();
  const mayWrite = useMayIn(workspaceId, 'write');
  if (!workspaceId) return null;
  return (
    <TasksElsewhere
      key={`${workspaceId} ${alcance?.clave ?? ''}`}
      workspaceId={workspaceId}
      alcance={alcance}
    >
      <CalendarScreen
        {...host}
        workspaceId={workspaceId}
        alcance={alcance}
        mayWrite={mayWrite}
        gotoTarget={gotoTarget}
      />
    </TasksElsewhere>
  );
}
