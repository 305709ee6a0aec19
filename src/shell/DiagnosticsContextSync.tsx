import { useEffect } from 'react';
import { setDiagnosticsUser, setDiagnosticsWorkspace } from '../backend/diagnostics';
import { useAuth } from '../backend/session';
import { useWorkspace } from '../backend/workspace';

/** Lets error rows say whose page they come from. */
export function DiagnosticsContextSync() {
  const { selectedWorkspaceId } = useWorkspace();
  const userId = useAuth().user?.id;
  useEffect(() => setDiagnosticsWorkspace(selectedWorkspaceId), [selectedWorkspaceId]);
  useEffect(() => setDiagnosticsUser(userId), [userId]);
  return null;
}
