import { useEffect } from 'react';
import type { RowId } from '../../backend/events';
import { useWorkspace } from '../../backend/workspace';
import { fetchEditorSoon } from '../../editor';
import { RecapsScreen } from './RecapsScreen';

export interface RecapsSectionProps {
  isActive: boolean;
  /** A recap to open, and the tab to open it on. */
  initialMeetingId: RowId | null;
  initialMeetingTab: string | null;
  onInitialMeetingConsumed: () => void;
  onStartRecording: () => void;
  /** Brings the recorder back from its pill. */
  onMaximizeRecording: () => void;
  isWorkspaceRecording: boolean;
  /** Somebody records here, on another device. */
  othersRecording: boolean;
  recordingMeetingId: RowId | null;
}

/** The recaps of the workspace. Each workspace has a screen of its own. */
export function RecapsSection(props: RecapsSectionProps) {
  const { selectedWorkspaceId } = useWorkspace();
  useEffect(fetchEditorSoon, []);
  if (!selectedWorkspaceId) return null;
  return <RecapsScreen key={selectedWorkspaceId} workspaceId={selectedWorkspaceId} {...props} />;
}
